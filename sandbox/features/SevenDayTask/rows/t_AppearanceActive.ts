import { discipleLook } from "../weeks";

export default [discipleLook];
