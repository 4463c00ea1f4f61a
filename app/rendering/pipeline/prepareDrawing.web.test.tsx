/*
 * Draws small labels through the whole pipeline in a real browser and looks at single dots of the
 * resulting PNG. Most pictures here contain something that our renderer doesn't draw, so
 * prepareDrawing hands them to the browser engine and puts an image in their place. The dots that
 * are checked lie well inside a black or a white area, away from its edges.
 */
import { createRoot } from "react-dom/client";
import { beforeAll, expect, test } from "vitest";
import { LabelPage } from "../../shell/watchers/LabelPage";
import { ItemType } from "../document/ItemType";
import { labelToImage } from "../labelToImage";
import { decodePicture } from "../raster/decodePicture";
import { buildLabel } from "../sheet/buildLabel";

// Scripts are refused until a page is mounted, so this has to be rendered before the first
// drawing. Vitest calls the returned function after the last test.
beforeAll(() => {
  const root = createRoot(document.body.appendChild(document.createElement("div")));
  root.render(<LabelPage />);
  return () => root.unmount();
});

const draw = async (content: string) => {
  const input = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 10 10">${content}</svg>`;
  const label = buildLabel({
    width: 1.1,
    height: 1.1,
    columns: [{ rows: [{ items: [[ItemType.Svg, { input }]] }] }],
  });
  const { png = "", err, inkvelIssues } = await labelToImage({ label, dpi: 100 });
  if (err) throw err;
  const { width, darkness } = decodePicture(png);
  // Darkness has one entry per dot, row after row, and 255 is full black.
  return { isBlack: (x: number, y: number) => darkness[y * width + x] === 255, inkvelIssues };
};

test("the browser draws pictures that have more than shapes", async () => {
  // The gradient is black up to 0.4 of the width and white from 0.6, so the greys in between don't
  // reach the dots that are checked.
  const { isBlack } = await draw(
    `<defs><linearGradient id="fade"><stop offset="0.4"/><stop offset="0.6" stop-color="white"/></linearGradient></defs>
     <rect width="10" height="10" fill="url(#fade)"/>`,
  );
  expect([isBlack(10, 50), isBlack(90, 50)]).toEqual([true, false]);
});

test("the browser knows all colours", async () => {
  const { isBlack } = await draw(
    `<rect width="10" height="10" fill="ivory"/><rect width="5" height="10" style="fill: hsl(240 50% 20%)"/>`,
  );
  expect([isBlack(10, 50), isBlack(75, 50)]).toEqual([true, false]);
});

test("a picture may use prefixes that it does not declare", async () => {
  // The rectangle in defs is not drawn by itself, so black on the left proves that the reference
  // was followed. For that, xlink must be declared with its real namespace, while any name will do
  // for app.
  const { isBlack } = await draw(
    `<defs><rect id="half" width="5" height="10" app:label="left"/></defs><use xlink:href="#half"/>`,
  );
  expect([isBlack(10, 50), isBlack(75, 50)]).toEqual([true, false]);
});

test.each(["image/svg+xml", "image/svg+xml;base64"])(
  "a drawing within a picture is drawn: %s",
  async (type) => {
    const drawing =
      '<svg xmlns="http://www.w3.org/2000/svg" width="5" height="10"><path d="M0 0h5v10H0"/></svg>';
    // Both forms are free of double quotes, which would end the href attribute too early.
    const data = type.endsWith("base64") ? btoa(drawing) : encodeURIComponent(drawing);
    // The address of an SVG sends the whole picture to the browser, so our own decoder only gets
    // the finished PNG and there is no issue to report.
    const { isBlack, inkvelIssues } = await draw(
      `<image href="data:${type},${data}" width="5" height="10"/>`,
    );
    expect([isBlack(10, 50), isBlack(75, 50)]).toEqual([true, false]);
    expect(inkvelIssues).toEqual([]);
  },
);

test("scripts in pictures do not run, and what lies elsewhere is not loaded", async () => {
  // The style element alone is enough to have this drawn by the browser. The image would cover the
  // right half if it were loaded, so that half must stay white.
  const { isBlack } = await draw(
    `<style>rect { fill: black }</style><rect width="5" height="10"/>
     <script>document.documentElement.innerHTML = ""; parent.postMessage("stolen", "*")</script>
     <image href="${location.origin}/icon.svg" x="5" width="5" height="10"/>`,
  );
  expect([isBlack(10, 50), isBlack(75, 50)]).toEqual([true, false]);
});

test("a picture that cannot be read is told, and the rest is drawn", async () => {
  // All these elements are known, so the browser is not asked. Decoding the three bytes fails, and
  // prepareDrawing turns the error into a warning and goes on without the image.
  const { isBlack, inkvelIssues } = await draw(
    `<rect width="5" height="10"/><image href="data:image/png;base64,AAAA" x="5" width="5" height="5"/>`,
  );
  expect([isBlack(10, 50), isBlack(75, 20)]).toEqual([true, false]);
  expect(inkvelIssues).toMatchObject([{ type: "BadSvgMarkup" }]);
});
