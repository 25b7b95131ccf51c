/** On the page's own HTML button, for times when the client can't draw. A tap on it reloads the page. */
export function showPageNotice(text: string) {
  const button = document.getElementById("word") as HTMLButtonElement;
  button.textContent = text;
  button.hidden = text === "";
  button.style.animation = "none";
}
