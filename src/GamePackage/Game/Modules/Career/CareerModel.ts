import { BaseModel } from "#core";

declare global {
  interface Models {
    CareerModel: CareerModel;
  }
}

/** Empty, because the career is part of the player's data. */
export class CareerModel extends BaseModel {}
