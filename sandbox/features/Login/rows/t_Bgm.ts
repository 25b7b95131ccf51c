import { musicRows } from "../../Shared/music";

export default musicRows("login", "LoginView");
