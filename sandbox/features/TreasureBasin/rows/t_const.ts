export { constants as default } from "../couponServerId";
