#pragma once
#include "engine/anim.h"
#include "framework/Prelude.h"

namespace Wex::Timeline {

/// A member of something in a cut-scene that refers to something outside.
struct MapNode : Object {
  std::string goPath, compolentName, variableName;
  std::string refCompolentName;  ///< empty or "engine.Node": the object itself
  std::string refGoPath;
};

/// Stands beside the player of a cut-scene. Where it is made, `MapAssets` writes down what it drives and
/// refers to outside; in the scene where it is played, `BindAssets` finds all that again.
class TimelineAssetsMap : public Component {
 public:
  enum class CompolentType : int {
    Unkown = 0,
    Animator = 1,
    AudioSource = 2,
    SceneObject = 3,
    CameraBrain = 4
  };

  // Of each track; its object's path is empty where nothing was bound
  List<std::string> trackNames, goPaths;
  List<CompolentType> types;
  List<Ref<MapNode>> nodes;

  void MapAssets();
  void BindAssets();

  /// "/Root/Child"
  static std::string GetSceneObjectPath(const Node& node) { return "/" + node.path(); }
  /// Below the first root of that name.
  static Ref<Node> FindSceneObject(const std::string& path);

 private:
  void MapDirectorAssets();
  void MapFiledRefrence();
  void MapFieldRefrence(const Node& object, const std::string& path, const std::string& root);
  /// Empty for a value that refers to nothing in the scene, or to something below `root`.
  static std::string GetRefGoPath(const Value& value, const std::string& root);
  void AddNode(const std::string& goPath, const std::string& compolentName, const std::string& variableName,
               const std::string& typeName, const std::string& refGoPath);

  void BindSceneObjectRefence();
  void BindDirector();
};

}  // namespace Wex::Timeline
