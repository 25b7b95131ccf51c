export { packs as default } from "../birthdayEventStages";
