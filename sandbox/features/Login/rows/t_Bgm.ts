import { playedIn } from "../../Shared/music";

export default playedIn("login", "LoginView");
