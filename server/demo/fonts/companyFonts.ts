import { idOf } from "../../../app/core/uuid";
import { SharedConstant } from "../../../app/database/entities";
import type { LocationDatabase } from "../../data/locationDatabase";
import { readInlined } from "../documents/inlined";
import { renew } from "../rows";
import bold from "./Caveat-Bold.ttf?inline";
import regular from "./Caveat-Regular.ttf?inline";

/** The font of the company's signs. Devices fetch fonts without credentials. */
export const COMPANY_FONT = "Caveat";
export const companyFonts: Readonly<Record<string, () => Buffer>> = {
  "Caveat-Regular.ttf": () => readInlined(regular),
  "Caveat-Bold.ttf": () => readInlined(bold),
};
export const FONTS_PATH = "/fonts";

/** Written anew at each start: the fonts lie on this server, whose address may have changed. */
export function writeFonts(database: LocationDatabase, address: string, now: number): void {
  const at = (name: string) => ({ uri: `${address}${FONTS_PATH}/${name}` });
  const fonts = { [COMPANY_FONT]: { normal: { 400: at("Caveat-Regular.ttf"), 700: at("Caveat-Bold.ttf") } } };
  const id = idOf("fonts");
  renew(database, SharedConstant, { id, parentId: id, name: "FONTS", value: JSON.stringify(fonts) }, now);
}
