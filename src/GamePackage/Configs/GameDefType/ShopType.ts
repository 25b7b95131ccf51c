/** The shops of the server's shop service. */
export enum ShopType {
  BaseShop = 0,
}
