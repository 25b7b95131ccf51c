export { constants as default } from "../serverWithSale";
