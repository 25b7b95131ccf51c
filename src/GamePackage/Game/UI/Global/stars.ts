import { Widget } from "./Widget";

const BEST_RATING = 15;

/** One to five stars in one of three colours, for a rating of 1 to 15. */
export class StarCom extends Widget<Screens["UIPublic/StarCom"]> {
  /** Rating points per colour. */
  offSet = 5;
  private rating = 0;

  get star() {
    return this.rating;
  }
  set star(rating: number) {
    this.setData(rating);
  }

  setData(rating: number) {
    this.rating = rating;
    const tier = Math.max(0, Math.ceil(rating / this.offSet) - 1);
    const length = rating >= 1 && rating <= BEST_RATING ? rating - this.offSet * tier : 0;
    this.ui.list.fill(Array.from({ length }), (star) => star.setPages({ typeCtrl: tier }));
  }

  /** @published */
  setOffSet(stars?: number) {
    this.offSet = stars || this.offSet;
  }
}

/** Missing stars are grey. */
export class StarRow extends Widget<Screens["UIPublic/StarRow"]> {
  setData(earned: number, length = earned) {
    this.ui.list.fill(Array.from({ length }), (star, _, index) =>
      star.setPages({ state: index < earned ? "earned" : "open" }),
    );
  }
}
