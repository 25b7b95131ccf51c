/*
 * Takes its rows from the shared `musicRows`, for `login` and `LoginView`.
 */
import { musicRows } from "../../Shared/musicRows";

export default musicRows("login", "LoginView");
