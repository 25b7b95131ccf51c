import { discipleLook } from "../tasksOfFirstTwoWeeks";

export default [discipleLook];
