import { BaseModel } from "#core";

declare global {
  interface Models {
    CareerModel: CareerModel;
  }
}

/** The model of the career feature. It is empty, because the career is part of the player's data. */
export class CareerModel extends BaseModel {}
