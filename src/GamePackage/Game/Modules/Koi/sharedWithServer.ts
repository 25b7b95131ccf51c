/**
 * Module id shared by the feature's registration and `KoiModel`.
 */
export const KOI_MODULE = 136;
