import { musicRows } from "../../Shared/music";

export default musicRows("home", "MainUIView");
