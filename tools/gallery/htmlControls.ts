/**
 * Builds small DOM controls and returns them detached, so the caller has to insert them. The other
 * functions create their nodes through `element`, and the change handlers pass on the control's
 * new value instead of the event.
 */
export function element<Name extends keyof HTMLElementTagNameMap>(name: Name, text = "") {
  const made = document.createElement(name);
  made.textContent = text;
  return made;
}

export function labelled(name: string, control: HTMLElement) {
  const label = element("label", `${name} `);
  label.append(control);
  return label;
}

export function button(text: string, onClick: () => void) {
  const made = element("button", text);
  made.onclick = onClick;
  return made;
}

export function choice(options: Iterable<string>, chosen: string, onChange: (option: string) => void) {
  const select = element("select");
  // If no option equals `chosen`, the browser shows the first one, without a call of `onChange`.
  select.append(...[...options].map((option) => new Option(option, option, false, option === chosen)));
  select.onchange = () => onChange(select.value);
  return select;
}

export function checkbox(isChecked: boolean, onChange: (isChecked: boolean) => void) {
  const box = element("input");
  box.type = "checkbox";
  box.checked = isChecked;
  box.onchange = () => onChange(box.checked);
  return box;
}
