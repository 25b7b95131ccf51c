/*
 * Makes the `look` of each light effect a row.
 */
import { lights } from "../lightEffects";

export default lights.map(({ look }) => look);
