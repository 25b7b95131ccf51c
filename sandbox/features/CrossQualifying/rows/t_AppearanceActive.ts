import { maskedAppearances } from "../maskedAppearances";

export default maskedAppearances;
