import { BaseModel } from "#core";

declare global {
  interface Models {
    CareerModel: CareerModel;
  }
}

/** Stores nothing: the career is part of the player's data. */
export class CareerModel extends BaseModel {}
