import { CAPTURED_PATH } from "../camera/types";
import { writePictures } from "../camera/writePictures";
import { files } from "../files";
import { hex } from "../hex";
import { random } from "../random";
import type { Pictures } from "./types";

/**
 * Opens the photo as an element, since Chromium then reads a large one only as finely as it is drawn. The bitmap of one with
 * 108 million pixels would take 430 MB.
 */
async function open(path: string): Promise<HTMLImageElement> {
  const address = await files.address(path);
  const picture = new Image();
  try {
    await new Promise((resolve, reject) => {
      picture.addEventListener("load", resolve);
      picture.addEventListener("error", () => reject(new Error("The file is no picture that can be read")));
      picture.src = address;
    });
  } finally {
    files.releaseAddress(address);
  }
  return picture;
}

let field: HTMLInputElement | undefined;

export const pictures: Pictures = {
  async choose({ multiple, withFilms = false }) {
    // Not every browser tells that nothing was chosen, so a field may still be there.
    field?.remove();
    const input = document.createElement("input");
    field = input;
    const accept = withFilms ? "image/*,.mp4,.mov" : "image/*";
    Object.assign(input, { type: "file", accept, multiple, hidden: true });
    // Safari forgets a field that is not in the page while people still choose, and never tells what they chose.
    document.body.append(input);
    const chosen = await new Promise<readonly File[]>((resolve) => {
      input.addEventListener("change", () => resolve([...(input.files ?? [])]));
      input.addEventListener("cancel", () => resolve([]));
      input.click();
    });
    input.remove();
    return Promise.all(
      chosen.map(async (file) => {
        const [ending = ""] = /\.(mp4|mov)$/i.exec(file.name) ?? [];
        const path = `${CAPTURED_PATH}/${hex(random.bytes(16))}${ending.toLowerCase()}`;
        await files.write(path, file);
        return path;
      }),
    );
  },
  async fit(path, outputs, quality) {
    const picture = await open(path);
    return writePictures(picture, picture.naturalWidth, picture.naturalHeight, outputs, quality);
  },
  async canRead(path) {
    // An element doesn't say why it shows nothing. Where the file can't be fetched, this fails.
    await files.read(path);
    return open(path).then(
      () => true,
      () => false,
    );
  },
  async crop(path, { left, top, width, height }, output) {
    const picture = await open(path);
    const { naturalWidth, naturalHeight } = picture;
    const part = await createImageBitmap(
      picture,
      Math.floor(left * naturalWidth),
      Math.floor(top * naturalHeight),
      Math.floor(width * naturalWidth),
      Math.floor(height * naturalHeight),
      { resizeWidth: output.width, resizeHeight: output.height, resizeQuality: "high" },
    );
    try {
      const [written = ""] = await writePictures(part, part.width, part.height, [output]);
      return written;
    } finally {
      part.close();
    }
  },
};
