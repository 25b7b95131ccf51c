/*
 * Draws the small pictures for particle effects and motion streaks as SVG bodies, and lists them
 * under the paths by which they are known. The sizes in the table must match the coordinates used
 * in the bodies.
 */
import { pictureWithScale, type SvgPicture } from "./SvgPicture";

/**
 * The circle touches the picture's edges, but its opacity has fallen to 0 there, so no rim shows.
 */
const spot = `
  <radialGradient id="soft"><stop stop-color="white"/><stop offset=".35" stop-color="white" stop-opacity=".75"/>
  <stop offset="1" stop-color="white" stop-opacity="0"/></radialGradient>
  <circle cx="32" cy="32" r="32" fill="url(#soft)"/>`;

const arm = `<path d="M32 32V4M32 14l-7-7M32 14l7-7M32 23l-5-5M32 23l5-5"/>`;
/**
 * Six copies of `arm`, turned about the centre at (32, 32) in steps of 60 degrees.
 */
const crystal = `<g fill="none" stroke="white" stroke-width="4" stroke-linecap="round">
  ${[0, 60, 120, 180, 240, 300].map((angle) => `<g transform="rotate(${angle} 32 32)">${arm}</g>`).join("")}</g>`;

const petal = `
  <path d="M32 6C52 10 58 34 36 58C14 46 8 20 32 6Z" fill="#FFF3D9"/>
  <path d="M32 10C36 26 38 42 36 56" fill="none" stroke="#F27A6A" stroke-opacity=".5" stroke-width="3"/>`;

/** For the trails of projectiles. */
const ribbon = `
  <linearGradient id="across"><stop stop-color="white" stop-opacity="0"/><stop offset=".5" stop-color="white"/>
  <stop offset="1" stop-color="white" stop-opacity="0"/></linearGradient>
  <rect width="32" height="64" fill="url(#across)"/>`;

export const particles: Record<string, SvgPicture> = {
  "Particle/spot.png": pictureWithScale(64, 64, spot, 1),
  "Particle/crystal.png": pictureWithScale(64, 64, crystal, 1),
  "Particle/petal.png": pictureWithScale(64, 64, petal, 1),
  "UI/MotionStreak/light.png": pictureWithScale(32, 64, ribbon, 1),
};
