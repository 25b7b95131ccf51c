/** Shops on the server. */
export enum ShopType {
  BaseShop = 0,
}
