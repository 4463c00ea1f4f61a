import { logLabels } from "../../core/logging";
import { dbManager } from "../../database";
import { getFontPath, isPlainFileName } from "../../database/paths";
import { files } from "../../platform/files";
import { shippedFiles } from "../../platform/shippedFiles";
import {
  type FontFamilies,
  type FontSource,
  FontStyle,
  FontWeight,
  loadFonts as loadIntoCache,
  setDefaultFont,
} from "../fonts/fontCache";

const DEFAULT_FAMILY = "OpenSans";

const BUILT_IN = {
  [DEFAULT_FAMILY]: {
    [FontStyle.Normal]: {
      [FontWeight.SemiBold]: () => shippedFiles.load("OpenSans-SemiBold.ttf"),
      [FontWeight.ExtraBold]: () => shippedFiles.load("OpenSans-ExtraBold.ttf"),
    },
    [FontStyle.Italic]: { [FontWeight.Normal]: () => shippedFiles.load("OpenSans-Italic.ttf") },
    [FontStyle.Condensed]: {
      [FontWeight.Normal]: () => shippedFiles.load("OpenSans_Condensed-Regular.ttf"),
      [FontWeight.Bold]: () => shippedFiles.load("OpenSans_Condensed-Bold.ttf"),
    },
  },
  Mono: () => shippedFiles.load("RobotoMono-Regular.ttf"),
} satisfies FontFamilies;

/** Where a font of the company lies at the server. Downloads keep its file under its own name. */
interface SharedFont {
  readonly uri: string;
}
/** One font, or fonts by style and weight. */
type SharedFamily = SharedFont | Readonly<Record<string, Readonly<Record<string, SharedFont>>>>;
type SharedFonts = Readonly<Record<string, SharedFamily>>;

const isSingle = (family: SharedFamily): family is SharedFont => typeof family.uri === "string";

async function readSharedFont({ uri }: SharedFont): Promise<Uint8Array> {
  const name = uri.slice(uri.lastIndexOf("/") + 1);
  if (!isPlainFileName(name)) throw new Error(`${uri} is no font`);
  return files.read(getFontPath(name));
}

/** Fonts of the company in the form that the font cache takes. */
const sharedFontToLoadableFont = (fonts: SharedFonts): FontFamilies =>
  Object.fromEntries(
    Object.entries(fonts).map(([name, family]) => {
      if (isSingle(family)) return [name, () => readSharedFont(family)];
      const styles = Object.entries(family).map(([style, weights]) => {
        const faces = Object.entries(weights).map(([weight, font]): [string, FontSource] => [
          weight,
          () => readSharedFont(font),
        ]);
        return [style, Object.fromEntries(faces)] as const;
      });
      return [name, Object.fromEntries(styles)];
    }),
  );

/** Reads and loads fonts. Both can fail, since the company's settings may be invalid. */
const tryToLoad = async (readFonts: () => FontFamilies): Promise<boolean> => {
  try {
    await loadIntoCache(readFonts());
    return true;
  } catch (error) {
    logLabels.error("Failed to load fonts for Inkvel", error);
    return false;
  }
};

/**
 * Loads the fonts that labels are drawn with: those of the company, and our own under the names that it has none for. Says
 * whether all are there; it never fails.
 */
export async function loadFonts(extraFonts: SharedFonts = {}): Promise<boolean> {
  const hasAll = await tryToLoad(() => ({ ...BUILT_IN, ...sharedFontToLoadableFont(extraFonts) }));
  // Loads our own fonts too if some of the company's are missing, which may replace ours but not be on the device yet.
  // Otherwise labels would lack their texts.
  if (!hasAll) await tryToLoad(() => BUILT_IN);
  setDefaultFont(DEFAULT_FAMILY);
  return hasAll;
}

async function readSharedFonts(): Promise<SharedFonts> {
  try {
    const constants = dbManager.connections.read.getRepository("SharedConstant");
    const [fonts] = await constants.find({ where: { name: "FONTS", active: 1 }, select: ["value"] });
    return JSON.parse(fonts?.value ?? "{}") as SharedFonts;
  } catch (error) {
    logLabels.error("Failed to load fonts for Inkvel", error);
    return {};
  }
}

let loading: Promise<boolean> | undefined;

async function load(): Promise<boolean> {
  const hasAll = await loadFonts(await readSharedFonts());
  // The next label tries again to load missing fonts.
  if (!hasAll) loading = undefined;
  return hasAll;
}

/** Loads what is not there yet, since the company may have new fonts by now. Says whether all are there. */
export const loadNewFonts = (): Promise<boolean> => (loading = load());

/** Loads the fonts with the first label, whoever prints it. Says whether all are there. */
export const ensureFonts = (): Promise<boolean> => loading ?? loadNewFonts();
