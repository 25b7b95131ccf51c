export { constants as default } from "../saleServer";
