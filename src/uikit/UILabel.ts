/*
 * A component whose text serves as its title, and whose colour is that of its title object.
 */
import { UIComponent } from "./UIComponent";

/** With a title and maybe a picture. Plain text is a `UIText`. */
export class UILabel extends UIComponent {
  get title() {
    return this.text;
  }
  set title(value: string) {
    this.text = value;
  }

  get color() {
    return this.titleObject?.color ?? "";
  }
  set color(value: string) {
    if (this.titleObject) this.titleObject.color = value;
  }

  setText(value: unknown) {
    // The cast converts nothing at run time: a number reaches the `text` setter as a number.
    this.text = value as string;
  }
  getText() {
    return this.text;
  }
  setTitle(value: string) {
    // Unlike the `title` setter, this leaves the text alone when there is no title object.
    if (this.titleObject) this.text = value;
    else console.warn("the label has no child named title");
  }
  getTitle() {
    return this.text;
  }
  setColor(value: string) {
    this.color = value;
  }
  /** @published */
  getColor() {
    return this.color;
  }
}
