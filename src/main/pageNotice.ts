/** The page's own button speaks to players while the client can't draw. A tap on it loads the page anew. */
export function showPageNotice(text: string) {
  const button = document.getElementById("word") as HTMLButtonElement;
  button.textContent = text;
  button.hidden = text === "";
  button.style.animation = "none";
}
