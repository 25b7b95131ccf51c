import { fights } from "../gate";

export default fights;
