/*
 * Makes the messages that renderers return in place of an item they can't draw. The first call
 * fixes the texts and their coordinate system, the second fits them to an item, so a message grows
 * with its place: 250 by 200 dots double the letters of a bad barcode to 24.
 */
import { element, type XmlElement } from "../document/xml";

interface Place {
  readonly width: number;
  readonly height: number;
  readonly invertColors: boolean;
}

/** Draws a message in place of an item that can't be drawn. */
const placeholder =
  (
    width: number,
    height: number,
    ...texts: readonly (readonly [x: number | string, y: number | string, text: string])[]
  ) =>
  (place: Place): XmlElement =>
    element(
      "svg",
      { width: place.width, height: place.height, viewBox: `0 0 ${width} ${height}` },
      texts.map(([x, y, text]) =>
        element("text", { x, y, "font-size": 12, fill: place.invertColors ? "white" : "black" }, [text]),
      ),
    );

export const drawBadBarcode = placeholder(125, 100, [5, 50, "BAD BARCODE"]);
export const drawBadQrCode = placeholder(100, 100, [5, 50, "BAD QR"]);
export const drawBadImage = placeholder(100, 100, ["35%", "50%", "BAD IMAGE"]);
/**
 * Percentages refer to the view box, so "35%" is 35 here.
 */
export const drawMissingImage = placeholder(100, 100, ["35%", "50%", "IMAGE"], ["19%", "65%", "NOT FOUND"]);
