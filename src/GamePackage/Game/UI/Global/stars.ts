import { Widget } from "./widget";

const BEST_RATING = 15;

/** A rating of 1 to 15 in five stars: each further five are shown in another colour. */
export class StarCom extends Widget<Screens["UIPublic/StarCom"]> {
  /** Stars of one colour. */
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

/** Stars earned, and in grey those still to come. */
export class StarRow extends Widget<Screens["UIPublic/StarRow"]> {
  setData(earned: number, length = earned) {
    this.ui.list.fill(Array.from({ length }), (star, _, index) =>
      star.setPages({ state: index < earned ? "earned" : "open" }),
    );
  }
}
