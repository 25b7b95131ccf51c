export { packs as default } from "../tasksOfFirstTwoWeeks";
