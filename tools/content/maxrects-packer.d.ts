// Node can't import the main file of the package "maxrects-packer", so our code imports this file of it.
declare module "maxrects-packer/dist/maxrects-packer.mjs" {
  export * from "maxrects-packer";
}
