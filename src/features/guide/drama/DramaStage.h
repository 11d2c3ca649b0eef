// What the panels of dramas share: the one who speaks, and his words.
#pragma once
#include "assets/GameCharacter.h"
#include "config/Guide.h"
#include "engine/render.h"
#include "engine/ui.h"
#include "framework/mvc/MVCContext.h"

namespace Kiv::UI {

/// A place far from the scene on which the speaker of a line stands and is filmed for his portrait. All that
/// it has made goes with it.
class DramaStage : public Component {
 public:
  /// `portrait` is the size of the picture.
  static Ref<DramaStage> Open(MVCContext& mvc, float height, Vec2 portrait);

  std::string monsterAnimation = "idle_standby";

  /// Puts the line's speaker on the stage. Without a hero or with an unknown monster it stays empty.
  Task<> Show(Ref<ConfigDrama> line);
  void Clear();
  void Close() { destroy(Ref<Node>(&node())); }

  static bool Knows(const ConfigDrama& line);
  std::string NameOf(const ConfigDrama& line) const;
  /// Shows the speaker in one of two portraits, and hides the other.
  void ShowPortrait(Node& shown, Node& hidden) const;

 private:
  Ref<GameCharacter> makeSpeaker(const ConfigDrama& line);

  Weak<MVCContext> mvc_;
  Ref<RenderTexture> texture_;
  Ref<GameCharacter> speaker_;
};

/// The text of a line, with the name of the player's first hero where it asks for it.
std::string DramaText(const MVCContext& mvc, const ConfigDrama& line);

/// Writes word after word. A slow frame brings several.
Task<> TypeWords(Ref<Text> label, List<std::string> words, float secondsPerWord);

}  // namespace Kiv::UI
