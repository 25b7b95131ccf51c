import { table } from "../../../table";

/** Screens that the back key doesn't close. It closes an open panel there, or asks whether to leave the game. */
export default table({ key: "view", rows: [{ view: "LoginView" }, { view: "MainUIView" }] });
