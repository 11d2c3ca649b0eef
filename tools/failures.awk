# Reads the log that ctest keeps of its last run. Shows what failed, without the tests around it that passed, and
# answers how many single tests passed and failed.

/^[0-9]+\/[0-9]+ Test: / { program = $3; held = ""; counted = 0 }
/^\[ RUN      \]/ || /^\[----------\]/ { held = "" }
/^\[       OK \]/ { held = ""; next }
/^\[  PASSED  \]/ { passed += $4; next }
/^\[  FAILED  \] [0-9]+ test/ { failed += $4; counted = 1 }
/^(<end of output>|Test time = |Command: |Directory: |Output:$|-----)/ { next }
{ held = held $0 "\n" }
/^\[  FAILED  \] .*\)$/ { show() }
/^Test Failed\./ && !counted {
  failed++
  show()
  print program " crashed or ran out of time, see above" > "/dev/stderr"
}

function show() {
  printf "%s", held > "/dev/stderr"
  held = ""
}

END { print passed + 0, failed + 0 }
