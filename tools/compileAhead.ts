/**
 * As a script's first line, this has Chromium compile all its functions on another thread while it arrives. Otherwise
 * each is compiled when it is first called, which is a quarter of what a session's first windows cost.
 */
export const COMPILE_AHEAD = "//# allFunctionsCalledOnLoad";
