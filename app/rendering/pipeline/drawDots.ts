import { encodePng } from "../../core/png";
import { base64 } from "../../platform/base64";
import type { Issue } from "../document/issues";
import { element, type XmlElement } from "../document/xml";
import { getFont } from "../fonts/fontCache";
import { stringToPath } from "../fonts/stringToPath";
import { drawSvg, type Resources } from "../raster/drawSvg";
import { prepareDrawing } from "./prepareDrawing";

/** For the few texts that say what could not be drawn. */
const outlineText: Resources["outlineText"] = (text, fontSize) => {
  const font = getFont("default");
  if (!font) return { lettering: { letters: [], fontSize }, width: 0 };
  const { path: lettering, size } = stringToPath(text, font, fontSize);
  return { lettering, width: size.x };
};

/** Dots. */
interface Paper {
  readonly width: number;
  readonly height: number;
  /** Turns the label by a quarter, clockwise. */
  readonly transpose: boolean;
}

/** Draws a label as a printer does, in black dots, and gives the address of a PNG. */
export async function drawDots(
  label: XmlElement,
  { width, height, transpose }: Paper,
  onPrepared: () => void,
): Promise<{ readonly png: string; readonly warnings: readonly Issue[] }> {
  const { drawing, pictures, warnings } = await prepareDrawing(label);
  onPrepared();
  const resources = { pictures, outlineText };
  const dots = transpose
    ? drawSvg(
        element("g", { transform: `rotate(90) translate(0 ${-height})` }, [drawing]),
        height,
        width,
        resources,
      )
    : drawSvg(drawing, width, height, resources);
  return { png: `data:image/png;base64,${base64.encode(encodePng(dots))}`, warnings };
}
