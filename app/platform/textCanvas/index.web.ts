import type { TextCanvases } from "./types";

export type * from "./types";

export const textCanvases: TextCanvases = {
  isAvailable: true,

  async addFont(name, bytes) {
    document.fonts.add(await new FontFace(name, new Uint8Array(bytes)).load());
  },

  create(width, height) {
    const canvas = Object.assign(document.createElement("canvas"), { width, height });
    const context = canvas.getContext("2d");
    if (!context) throw new Error("The browser gives no canvas");
    context.fillStyle = "white";
    context.fillRect(0, 0, width, height);
    const choose = (font: string, size: number) => {
      context.font = `${size}px "${font}"`;
    };
    return {
      translate: (x, y) => context.translate(x, y),
      rotate: (degrees) => context.rotate((degrees * Math.PI) / 180),
      keepPlace(draw) {
        context.save();
        draw();
        context.restore();
      },
      async drawSvg(svg) {
        const image = new Image();
        // With the address of a blob the canvas could not be read.
        image.src = `data:image/svg+xml;charset=utf-8,${encodeURIComponent(svg)}`;
        await image.decode();
        context.drawImage(image, 0, 0);
      },
      measureText(text, font, size) {
        choose(font, size);
        return context.measureText(text).width;
      },
      drawText(text, x, y, font, size, color) {
        choose(font, size);
        context.fillStyle = color;
        context.fillText(text, x, y);
      },
      toPng: () => canvas.toDataURL("image/png"),
    };
  },
};
