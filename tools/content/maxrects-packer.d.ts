// In Node the main file of the package "maxrects-packer" exports nothing, so our code imports this file of it.
declare module "maxrects-packer/dist/maxrects-packer.mjs" {
  export * from "maxrects-packer";
}
