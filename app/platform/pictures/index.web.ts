import { CAPTURED_PATH } from "../camera/types";
import { writePictures } from "../camera/writePictures";
import { files } from "../files";
import { hex } from "../hex";
import { random } from "../random";
import type { Pictures } from "./types";

export const pictures: Pictures = {
  async choose({ multiple, withFilms = false }) {
    const input = document.createElement("input");
    const accept = withFilms ? "image/*,.mp4,.mov" : "image/*";
    Object.assign(input, { type: "file", accept, multiple });
    const chosen = await new Promise<readonly File[]>((resolve) => {
      input.addEventListener("change", () => resolve([...(input.files ?? [])]));
      input.addEventListener("cancel", () => resolve([]));
      input.click();
    });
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
    const picture = await createImageBitmap(await files.uploadSource(path));
    try {
      return await writePictures(picture, picture.width, picture.height, outputs, quality);
    } finally {
      picture.close();
    }
  },
};
