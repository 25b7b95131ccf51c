/*
 * Tests the screens of the sorted features 3, 7, 11...
 */
import { visitScreens } from "./visitScreens";

visitScreens(3, 4);
