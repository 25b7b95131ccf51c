import { levels } from "../gate";

export default levels;
