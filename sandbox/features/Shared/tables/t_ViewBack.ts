import { table } from "../../../table";

/** Screens that the back key doesn't close. It asks whether to leave the game instead. */
export default table({ key: "view", rows: [{ view: "LoginView" }, { view: "MainUIView" }] });
