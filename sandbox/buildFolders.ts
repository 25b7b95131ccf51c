/**
 * Reads the build's folders from environment variables, with relative defaults for unset ones.
 */
export const {
  CONTENT_DIR = "build/content",
  CLIENT_DIR = "build/client",
  RELEASE_DIR = "build/release",
  PICTURES_DIR = "build/pictures",
} = process.env;
