import { CAPTURED_PATH } from "../camera/types";
import { writePictures } from "../camera/writePictures";
import { files } from "../files";
import { hex } from "../hex";
import { random } from "../random";
import type { Pictures } from "./types";

export const pictures: Pictures = {
  async choose({ multiple }) {
    const input = document.createElement("input");
    Object.assign(input, { type: "file", accept: "image/*", multiple });
    const chosen = await new Promise<readonly File[]>((resolve) => {
      input.addEventListener("change", () => resolve([...(input.files ?? [])]));
      input.addEventListener("cancel", () => resolve([]));
      input.click();
    });
    return Promise.all(
      chosen.map(async (file) => {
        const path = `${CAPTURED_PATH}/${hex(random.bytes(16))}`;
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
