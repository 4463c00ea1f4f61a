/*
 * Draws small SVG pictures for labels and hands them to an upload function, followed by a strip
 * chart in PNG format that another module reads. The drawings are kept as bare shapes in one table
 * keyed by name, and the svg element around them is added when they are written. A name from that
 * table also yields the picture's id, so other code can test a name, narrow its type and refer to
 * the picture without looking up a row.
 */
import { FILE_TYPES } from "../../app/core/constants";
import { idOf } from "../../app/core/uuid";
import { readStripChart, stripChartId, stripChartSize } from "./documents/stripChart";
import type { Upload } from "./uploads";

interface DemoPicture {
  readonly type: number;
  readonly width: number;
  readonly height: number;
  readonly drawing: string;
}

const labelPicture = (background: string, drawing: string): DemoPicture => ({
  type: FILE_TYPES.LABEL_IMAGE,
  width: 400,
  height: 300,
  drawing: `<rect width="400" height="300" fill="${background}"/>${drawing}`,
});

/**
 * SVG paints in document order, so the rim covers the top edge of the bowl and the content lies
 * over both. The content has to use the coordinates of the 400 by 300 canvas.
 */
const bowl = (rim: string, content: string) =>
  `<path d="M70 140h260c0 80-50 120-130 120S70 220 70 140z" fill="#f8fafc"/>
   <ellipse cx="200" cy="140" rx="130" ry="34" fill="${rim}"/>${content}`;

/**
 * The turn, in degrees, is about the leaf's own centre, so x and y remain its place however far it
 * is turned.
 */
const leaf = (x: number, y: number, turn: number, color: string) =>
  `<ellipse cx="${x}" cy="${y}" rx="52" ry="20" fill="${color}" transform="rotate(${turn} ${x} ${y})"/>`;

const pictures = {
  "Chowder, pint": labelPicture(
    "#94a3b8",
    bowl(
      "#fef3c7",
      `<circle cx="160" cy="138" r="10" fill="#fcd34d"/><circle cx="222" cy="146" r="12" fill="#fcd34d"/>
       <circle cx="196" cy="130" r="6" fill="#15803d"/><circle cx="250" cy="134" r="5" fill="#15803d"/>
       <path d="M170 90c-12-20 12-30 0-50M230 90c-12-20 12-30 0-50" stroke="#f1f5f9" stroke-width="8" fill="none"/>`,
    ),
  ),
  "Caesar salad to go": labelPicture(
    "#bef264",
    bowl(
      "#166534",
      leaf(140, 122, -24, "#4ade80") +
        leaf(258, 120, 24, "#4ade80") +
        leaf(200, 110, 4, "#86efac") +
        `<path d="M150 120l24-8 8 22-24 8zM226 112l22 6-6 22-22-6z" fill="#d97706"/>`,
    ),
  ),
  "Lobster roll": labelPicture(
    "#fecaca",
    `<rect x="70" y="112" width="260" height="60" rx="30" fill="#f59e0b"/>
     <path d="M84 158q20-44 56-26 22-34 60-8 40-28 62 6 40-14 54 28z" fill="#ef4444"/>
     <path d="M112 146q14-14 30-2M182 138q18-16 34 0M252 146q14-12 28 0" stroke="#fee2e2" stroke-width="8" fill="none" stroke-linecap="round"/>
     <rect x="60" y="152" width="280" height="76" rx="38" fill="#d97706"/>`,
  ),
  "Grab & go frame": {
    type: FILE_TYPES.LABEL_BACKGROUND_IMAGE,
    width: 600,
    height: 400,
    drawing: `<rect x="3" y="3" width="594" height="394" rx="20" fill="#dcfce7" stroke="#15803d" stroke-width="6"/>`,
  },
} satisfies Readonly<Record<string, DemoPicture>>;

type PictureName = keyof typeof pictures;
export const hasPicture = (name: string): name is PictureName => name in pictures;
export const pictureIdOf = (name: PictureName) => idOf("picture", name);

export const toSvg = (
  width: number,
  height: number,
  drawing: string,
  viewBox = `0 0 ${width} ${height}`,
): string =>
  `<svg xmlns="http://www.w3.org/2000/svg" width="${width}" height="${height}" viewBox="${viewBox}">${drawing}</svg>`;

export function writePictures(upload: Upload): void {
  for (const [name, { type, width, height, drawing }] of Object.entries(pictures)) {
    // Object.entries gives its keys as plain strings, hence the cast; it holds because the names
    // come from the table itself.
    const id = pictureIdOf(name as PictureName);
    upload({ id, name, type, width, height, fileExtension: "svg" }, toSvg(width, height, drawing));
  }
  upload(
    {
      id: stripChartId,
      name: "Sanitizer test strip",
      type: FILE_TYPES.INFORMATION,
      fileExtension: "png",
      ...stripChartSize,
    },
    readStripChart(),
  );
}
