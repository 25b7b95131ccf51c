import { musicRows } from "../../Shared/music";

export default musicRows("fight", "RunChampionshipFightView");
