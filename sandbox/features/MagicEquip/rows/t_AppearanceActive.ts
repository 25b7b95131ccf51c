import { lights } from "../lights";

export default lights.map(({ look }) => look);
