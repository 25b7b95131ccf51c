/*
 * Tests the screens of the sorted features 2, 6, 10...
 */
import { visitScreens } from "./visitScreens";

visitScreens(2, 4);
