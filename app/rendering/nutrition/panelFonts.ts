/*
 * Fetches the three fonts of a nutrition panel from the font cache and returns them together or
 * not at all, so callers need a single check.
 */
import type { Font } from "../fonts/Font";
import { FontStyle, FontWeight, getFont } from "../fonts/fontCache";

const FAMILY = "OpenSans";

export interface PanelFonts {
  readonly regular: Font;
  readonly bold: Font;
  readonly italic: Font;
}

/** The fonts of a panel. Undefined until they are loaded. */
export function getPanelFonts(isCondensed = false): PanelFonts | undefined {
  const regular = getFont(FAMILY, FontWeight.Normal, isCondensed ? FontStyle.Condensed : FontStyle.Normal);
  // The normal panel takes ExtraBold, the condensed one Bold.
  const bold = isCondensed
    ? getFont(FAMILY, FontWeight.Bold, FontStyle.Condensed)
    : getFont(FAMILY, FontWeight.ExtraBold);
  // Condensed panels get the same italic as normal ones.
  const italic = getFont(FAMILY, FontWeight.Normal, FontStyle.Italic);
  return regular && bold && italic && { regular, bold, italic };
}
