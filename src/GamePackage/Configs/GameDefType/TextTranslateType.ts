/** What a placeholder in a server's text stands for. */
export enum TextTranslateType {
  Dict = 1,
  Text = 2,
  Item = 3,
  Hero = 4,
  Money = 5,
  Activity = 6,
}
