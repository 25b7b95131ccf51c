/*
 * Tests the screens of the sorted features 1, 5, 9...
 */
import { visitScreens } from "./visitScreens";

visitScreens(1, 4);
