import { musicRows } from "../../Shared/musicOfScreens";

export default musicRows("home", "MainUIView");
