/** Runs before each file of tests: those of one window share its storage, where the last one's login leads to its service. */
localStorage.clear();
