/** Lets the player choose a picture of the device; only pages can ask for one. */
export function pickPicture(onPicked: (bytes: Uint8Array) => void) {
  const input = document.createElement("input");
  input.type = "file";
  input.accept = "image/*";
  input.onchange = async () => {
    const [file] = input.files ?? [];
    if (file) onPicked(new Uint8Array(await file.arrayBuffer()));
  };
  input.click();
}
