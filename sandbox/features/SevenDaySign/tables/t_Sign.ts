/*
 * Turns the list of prizes into rows whose ids count from 1, as the sign-in rule expects.
 */
import { table } from "../../../table";
import { prizes } from "../prizes";

export default table({ key: "id", rows: prizes.map((prize, i) => ({ id: i + 1, reward: [prize] })) });
