import { table } from "../../../table";

/** Screens that the back key doesn't close. There it closes an open panel, or leads out of the game. */
export default table({ key: "view", rows: [{ view: "LoginView" }, { view: "MainUIView" }] });
