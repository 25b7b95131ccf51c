export { t_Wive, t_WiveTask } from "../birthdayEventStages";
