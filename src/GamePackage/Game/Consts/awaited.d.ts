/**
 * Screens that the code asks for by name although their feature isn't built yet. Opening one logs a line. A name
 * leaves this list when its screen comes.
 */
interface AwaitedViews {
  GetCardsView: unknown;
}

/** The same for models, with what is asked of each. Until its feature comes, `ModelManager` has nothing under the name. */
interface AwaitedModels {
  KoiModel: ActivityHost;
}

/** A model that several activities share. It answers the type that it plays under a module, else 0. */
interface ActivityHost {
  isActModuleId(moduleId: number): number;
}
