/** Where what is built goes, and is looked for; the environment may name other places. */
export const {
  CONTENT_DIR = "build/content",
  CLIENT_DIR = "build/client",
  RELEASE_DIR = "build/release",
  PICTURES_DIR = "build/pictures",
} = process.env;
