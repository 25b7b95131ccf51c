import { musicRows } from "../../Shared/musicOfScreens";

export default musicRows("login", "LoginView");
