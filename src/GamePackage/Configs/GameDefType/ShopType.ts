/**
 * Kinds of shops. The only member is 0, so compare with it instead of testing for truth.
 */
export enum ShopType {
  BaseShop = 0,
}
