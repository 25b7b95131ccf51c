import { table } from "../../../table";

/** Highlighted names that look like links but open nothing. In a message: "<MsgObj>COLOR,1</MsgObj>". */
export default table({ key: "id", rows: [{ id: 1, name: "江湖快讯" }] });
