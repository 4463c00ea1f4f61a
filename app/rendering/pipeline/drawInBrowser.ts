import { clock } from "../../platform/clock";
import { WebViewExecutor } from "./WebViewExecutor";

/** Milliseconds after which a page counts as broken, since all further drawings wait for it. */
const LONGEST_DRAWING = 30_000;

/**
 * Draws a picture and answers with the address of a PNG. The picture comes from outside: as the source of an image its scripts do
 * not run and it loads nothing. With the address of a blob the canvas could not be read.
 */
const SCRIPT = `((svg, width, height) => {
  const fail = (error) => ReactNativeWebView.postMessage(JSON.stringify({ error: String(error) }));
  const image = new Image();
  image.onerror = () => fail("The picture cannot be drawn");
  image.onload = () => {
    try {
      const canvas = document.createElement("canvas");
      canvas.width = width;
      canvas.height = height;
      canvas.getContext("2d").drawImage(image, 0, 0, width, height);
      ReactNativeWebView.postMessage(canvas.toDataURL("image/png"));
    } catch (error) {
      fail(error);
    }
  };
  image.src = "data:image/svg+xml;charset=utf-8," + encodeURIComponent(svg);
})`;

const buildScript = (svg: string, width: number, height: number): string =>
  `${SCRIPT}(${JSON.stringify(svg)}, ${width}, ${height}); true;`;

const MOST_DRAWINGS = 20;
/** Finished drawings by the scripts that made them. */
const drawings = new Map<string, string>();

/** Lets the browser engine draw what nothing else here can, and gives the address of a PNG. */
export async function drawInBrowser(svg: string, width: number, height: number): Promise<string> {
  const script = buildScript(svg, width, height);
  const known = drawings.get(script);
  if (known) return known;
  const patience = clock.setTimeout(() => WebViewExecutor.reset(), LONGEST_DRAWING);
  const { res, err } = await WebViewExecutor.execute(script).finally(() => clock.clearTimeout(patience));
  if (res === undefined) throw new Error("A part of the label could not be drawn", { cause: err });
  if (drawings.size >= MOST_DRAWINGS) drawings.clear();
  drawings.set(script, res);
  return res;
}
