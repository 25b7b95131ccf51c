/*
 * Tests the screens of the sorted features 0, 4, 8...
 */
import { visitScreens } from "./visitScreens";

visitScreens(0, 4);
