import { BaseModel } from "#core";

declare global {
  interface Models {
    CareerModel: CareerModel;
  }
}

/** Holds nothing: the career is part of the player's record. */
export class CareerModel extends BaseModel {}
