import { table } from "../../../table";

/**
 * Highlighted names in the server's messages that look like links but open nothing. In a text:
 * "<MsgObj>COLOR,1</MsgObj>".
 */
export default table({ key: "id", rows: [{ id: 1, name: "江湖快讯" }] });
