import { playedIn } from "../../Shared/music";

export default playedIn("home", "MainUIView");
