/**
 * Screens that the code asks for by name although their feature isn't built yet. Opening one logs a line. A name
 * leaves this list when its screen comes.
 */
interface AwaitedViews {
  GetCardsView: unknown;
}
