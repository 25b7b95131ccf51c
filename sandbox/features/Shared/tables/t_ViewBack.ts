import { table } from "../../../table";

/** Screens that the back key doesn't close; it asks to leave the game there. */
export default table({ key: "view", rows: [{ view: "LoginView" }, { view: "MainUIView" }] });
