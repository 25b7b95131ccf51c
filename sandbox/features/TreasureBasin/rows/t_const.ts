export { constants as default } from "../couponServer";
