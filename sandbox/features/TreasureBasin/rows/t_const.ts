export { constants as default } from "../saleServerId";
