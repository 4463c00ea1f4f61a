import { createZebraString } from "../app/peripherals/zebra/labelFormat";
import type { TemplateDocument } from "../app/rendering/document/template";
import { labelToImage } from "../app/rendering/labelToImage";
import { RenderContext } from "../app/rendering/values/RenderContext";
import type { Comparison, Ways } from "./measure";

/** The label's width and height in inches. */
const SIZE = 2;

/** Rows of a label as kitchens print it, each with its height in percent. Texts with a "#" change with each print. */
const ROWS: readonly (readonly [height: number, ...texts: readonly string[]])[] = [
  [13, "Roasted tomato soup"],
  [7, "Prepared", "#Tue 12/29/26"],
  [7, "Use by", "#Fri 01/01/27"],
  [6, "Employee", "#Maria A."],
  [5, "Tomatoes, onions, cream (milk), olive oil,"],
  [5, "vegetable stock (celery), garlic, salt, basil"],
  [6, "Contains: milk, celery"],
  [6, "Keep refrigerated", "$ 6.49"],
  [5, "Harborside Kitchen", "118 Wharf Street"],
];
const CODES = 40;

const cells = ROWS.flatMap(([height, ...texts], row) =>
  texts.map((text, at) => ({ id: `${row}-${at}`, row: `${row}`, height, text, at, count: texts.length })),
);
const codes = { barcode: "212000100649", qrcode: "https://kevra.example/soup" };

const document: TemplateDocument = {
  size: { width: SIZE, height: SIZE },
  layout: {
    order: ["texts", "codes"],
    sections: { texts: { order: ["texts"], size: 100 - CODES }, codes: { order: ["codes"], size: CODES } },
    columns: {
      texts: { order: ROWS.map((_, row) => `${row}`), size: 100 },
      codes: { order: ["codes"], size: 100 },
    },
    rows: {
      ...Object.fromEntries(
        ROWS.map(([height], row) => [
          `${row}`,
          {
            order: cells.filter((cell) => cell.row === `${row}`).map(({ id }) => id),
            size: (height * 100) / (100 - CODES),
          },
        ]),
      ),
      codes: { order: ["barcode", "qrcode"], size: 100 },
    },
    items: {
      ...Object.fromEntries(
        cells.map(({ id }, at) => [id, { type: "TextTag", fontWeight: at % 2 ? 800 : 600 }]),
      ),
      barcode: { type: "Barcode" },
      qrcode: { type: "QRcode" },
    },
  },
};
const templateVars = {
  ...Object.fromEntries(cells.map(({ id }) => [id, { tag: id }])),
  barcode: { input: codes.barcode, format: "ean13" },
  qrcode: { input: codes.qrcode },
};

const LABELS = 40;

/** Gives the texts of one label. `isNew` changes all of them, otherwise only those with a "#" change. */
const textsOf = (print: number, isNew: boolean) =>
  cells.map(({ text }) =>
    isNew || text.startsWith("#")
      ? `${text.replace("#", "")} ${String(print % 1000).padStart(3, "0")}`
      : text,
  );

async function print(dpi: number, texts: readonly string[]): Promise<string> {
  const { png = "", ...image } = await labelToImage({
    label: {
      name: "Soup",
      template: { id: "soup", width: SIZE, height: SIZE, data: document, templateVars },
      templateVars: { fields: { text: Object.fromEntries(cells.map(({ id }, at) => [id, texts[at]])) } },
    },
    renderContext: new RenderContext(),
    dpi,
  });
  if (image.err) throw image.err;
  return createZebraString({ png, ...image }, { dpi }).build();
}

/** Roughly as many bars and squares as the label's barcode and QR code have. */
const [BARS, SQUARES] = [30, 350];

/** The baseline: draws the same texts and codes straight onto a canvas that is used again for each label. */
function createPlainDrawing(dpi: number) {
  const width = Math.round((SIZE - 0.1) * dpi);
  const context = new OffscreenCanvas(width, width).getContext("2d", { willReadFrequently: true });
  if (!context) throw new Error("This browser does not draw");
  return (texts: readonly string[]): Uint8ClampedArray => {
    context.fillStyle = "white";
    context.fillRect(0, 0, width, width);
    context.fillStyle = "black";
    let top = 0;
    for (const [at, { height, count, at: column }] of cells.entries()) {
      const size = (height / 100) * width;
      context.font = `${at % 2 ? 800 : 600} ${size * 0.7}px sans-serif`;
      context.fillText(texts[at] ?? "", (column / count) * width, top + size * 0.8);
      if (column === count - 1) top += size;
    }
    context.beginPath();
    for (let bar = 0; bar < BARS; bar += 1) context.rect(bar * 6, top, 3, width - top);
    for (let square = 0; square < SQUARES; square += 1)
      context.rect(width / 2 + (square % 25) * 6, top + Math.floor(square / 25) * 12, 6, 6);
    context.fill();
    return context.getImageData(0, 0, width, width).data;
  };
}

async function compare(dpi: number, isNew: boolean): Promise<Ways> {
  const drawPlain = createPlainDrawing(dpi);
  let prints = 0;
  let dots = 0;
  const drawn = { result: async () => dots };
  await print(dpi, textsOf(0, false));
  return {
    product: {
      async run() {
        for (let label = 0; label < LABELS; label += 1) {
          const command = await print(dpi, textsOf((prints += 1), isNew));
          dots = command.length > 0 ? Math.round((SIZE - 0.1) * dpi) ** 2 : 0;
        }
      },
      ...drawn,
    },
    baseline: {
      run() {
        for (let label = 0; label < LABELS; label += 1)
          dots = drawPlain(textsOf((prints += 1), isNew)).length / 4;
      },
      ...drawn,
    },
  };
}

export const labels: readonly Comparison[] = [
  {
    path: `${LABELS} labels with new texts, from template to command`,
    goal: { Chromium: 1.5 },
    prepare: () => compare(203, true),
  },
  {
    path: `${LABELS} more labels of the same template`,
    goal: { Chromium: 1 },
    prepare: () => compare(203, false),
  },
];
