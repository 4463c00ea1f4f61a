/*
 * Holds a table with one entry for each type of item and writes answers out as text from it. The
 * small functions at the top each turn the stored columns of one kind of answer into a line, and
 * the entries combine them with a name, an icon and a group. A lookup by type name leads to the
 * entry, which first checks whether the item was marked as not applicable and only then asks its
 * own function. Names are translated when they are read, so the table can be built before the
 * language is known.
 */
import { fromChosenDay, fromSeconds } from "../core/time";
import { formatPassedTime } from "../core/time/durations";
import { t } from "../core/translator";
import { FormulaOutputFormat } from "../database/entities/itemTemplates";
import type { ItemTypeName } from "./itemTypes";
import { getMarkText, type ListOfMark, type MarkedItem } from "./markText";
import { getUnitDisplayName } from "./measurement/units";

/**
 * Serves people, options and assets alike, so each function reads only the fields of its own kind.
 */
interface Named {
  readonly id: string;
  readonly firstName?: string | null;
  readonly lastName?: string | null;
  readonly value?: string | null;
  readonly name?: string | null;
}

/** The fields of an item result that are needed to write out its answer. */
interface SummarisedItem extends MarkedItem {
  /**
   * Passed on to getMarkText, which writes the text for a marked item.
   */
  readonly listInstance?: ListOfMark | null;
  readonly isMarkedNA?: boolean | null;
  readonly resultDouble?: number | null;
  readonly resultText?: string | null;
  readonly resultPerson?: Named | null;
  readonly resultItemOption?: Named | null;
  readonly resultItemOptions?: readonly (Named | null | undefined)[] | null;
  readonly resultAssets?: readonly (Named | null | undefined)[] | null;
  readonly resultCompanyFile?: { readonly fileURI?: string | null } | null;
  readonly resultCompanyFiles?: readonly unknown[] | null;
  readonly itemTemplate?: {
    readonly naType?: string | null;
    readonly isMultiResult?: boolean | null;
    readonly formulaOutputFormat?: string | null;
    readonly unit?: string | null;
  } | null;
}

/**
 * An empty string means that there is no answer. Keep to this in new functions, since
 * getAnswerText replaces an empty string by its own text.
 */
type ResultText = (item: SummarisedItem) => string;

const DATE = "MMM D, YYYY";
const TIME = "h:mm a";

const textOf: ResultText = ({ resultText }) => resultText ?? "";
/**
 * Compares with null and not for truth, as 0 is an answer and must be written as "0".
 */
const numberOf: ResultText = ({ resultDouble }) => (resultDouble == null ? "" : String(resultDouble));
/**
 * The second argument turns the stored number into a date. Seconds are the default, while DATE
 * passes fromChosenDay because it stands for a day and not for a moment.
 */
const dateOf =
  (format: string, read = fromSeconds): ResultText =>
  ({ resultDouble }) =>
    resultDouble == null ? "" : read(resultDouble).format(format);

/**
 * Without a number the result is empty, even if there is a unit. A symbol that begins with a
 * degree sign follows directly and others after a space, so 41 becomes "41°F" with "°F" and "41
 * kg" with "kg". A unit without a display name is written as it is stored.
 */
const measurementOf: ResultText = (item) => {
  const number = numberOf(item);
  const unit = item.itemTemplate?.unit ?? "";
  const symbol = getUnitDisplayName(unit) || unit;
  return number && [number, symbol].filter(Boolean).join(symbol.startsWith("°") ? "" : " ");
};

/**
 * Only 1 means yes, and any other number means no.
 */
const yesOrNo: ResultText = ({ resultDouble }) =>
  resultDouble == null ? "" : resultDouble === 1 ? t("Yes") : t("No");

/**
 * Missing names are dropped before joining, so a person with one name gets no stray space.
 */
const personOf: ResultText = ({ resultPerson }) =>
  [resultPerson?.firstName, resultPerson?.lastName].filter(Boolean).join(" ");

/**
 * Several options take precedence over the single one, which is used when the list is missing or
 * empty. An option without a value becomes an empty array, which flatMap removes, so no lone comma
 * is left.
 */
const optionsOf: ResultText = ({ resultItemOption, resultItemOptions }) => {
  const chosen = resultItemOptions?.length ? resultItemOptions : [resultItemOption];
  return chosen.flatMap((option) => option?.value ?? []).join(", ");
};

const assetsOf: ResultText = ({ resultAssets }) =>
  (resultAssets ?? []).flatMap((asset) => asset?.name ?? []).join(", ");

/**
 * A missing or empty list of files falls through to the single file, which counts as 1.
 */
const photosOf: ResultText = ({ resultCompanyFiles, resultCompanyFile }) => {
  const count = resultCompanyFiles?.length || (resultCompanyFile ? 1 : 0);
  return count === 0 ? "" : t({ one: "1 photo", other: "%{count} photos" }, { count });
};

/**
 * Has to match formulaResult, which stores the result in resultText for the text format and in
 * resultDouble for the others.
 */
const formulaOf: ResultText = (item) => {
  const format = item.itemTemplate?.formulaOutputFormat;
  if (format === FormulaOutputFormat.Text) return textOf(item);
  return format === FormulaOutputFormat.Date ? dateOf(`${DATE} ${TIME}`)(item) : numberOf(item);
};

/** The value is stored in milliseconds. */
const stopwatchOf: ResultText = ({ resultDouble }) =>
  resultDouble == null ? "" : formatPassedTime(Math.round(resultDouble / 1000));

/**
 * The names are functions, as a text translated here would keep the language of the moment at
 * which the module was loaded.
 */
const categories = {
  checks: { name: () => t("Checks"), sortOrder: 0 },
  texts: { name: () => t("Texts"), sortOrder: 1 },
  numbers: { name: () => t("Numbers"), sortOrder: 2 },
  times: { name: () => t("Date and time"), sortOrder: 3 },
  captures: { name: () => t("Capture"), sortOrder: 4 },
  layout: { name: () => t("Layout"), sortOrder: 5 },
  others: { name: () => t("Others"), sortOrder: 6 },
} as const;

/**
 * Builds one entry of the table. Do not copy an entry with a spread, as this would read the
 * getters once and fix their language.
 */
const type = <Icon extends string>(
  name: () => string,
  iconText: Icon,
  category: keyof typeof categories,
  getResultText: ResultText,
  /** Whether people can add the type to a list without a template: such items have nothing but their text. */
  fromScratch = true,
) => ({
  // A getter, since the language may change.
  get displayText() {
    return name();
  },
  iconText,
  fromScratch,
  get category() {
    const { name: categoryName, sortOrder } = categories[category];
    return { name: categoryName(), sortOrder };
  },
  // A mark wins over an answer that may still be stored, so the old value of a marked item is not
  // shown.
  getResultText: (item: SummarisedItem): string =>
    item.isMarkedNA ? getMarkText(item, item.listInstance) : getResultText(item),
});

/**
 * For types that have no answer of their own to write out, such as subtitles.
 */
const nothing: ResultText = () => "";
/**
 * For answers whose value says nothing to a reader, such as a signature or a scanned code. Any
 * number counts as an answer, even 0, but an empty text does not.
 */
const said =
  (text: () => string): ResultText =>
  ({ resultDouble, resultText }) =>
    resultDouble == null && !resultText ? "" : text();
/**
 * Both person types share all but the last flag: EMPLOYEE can be added to a list without a
 * template and PERSON cannot.
 */
const person = (fromScratch: boolean) =>
  type(() => t("Person"), "account-outline", "captures", personOf, fromScratch);

/** The name, icon, group and written answer of each type of item, in the order in which the types are offered. */
export const createListItemTypeConfig = {
  CHECKMARK: type(
    () => t("Checkmark"),
    "checkbox-marked-circle-outline",
    "checks",
    said(() => t("Done")),
  ),
  YES_NO: type(() => t("Yes or No"), "thumb-up", "checks", yesOrNo),
  MULTIPLE_CHOICE: type(() => t("Multiple Choice"), "radiobox-marked", "checks", optionsOf, false),
  SHORT_ENTRY: type(() => t("Short Entry"), "pencil-outline", "texts", textOf),
  FREE_RESPONSE: type(() => t("Free Response"), "note-text-outline", "texts", textOf),
  NUMBER: type(() => t("Number"), "calculator", "numbers", numberOf),
  MEASUREMENT: type(() => t("Measurement"), "thermometer", "numbers", measurementOf),
  RATING_1_5: type(() => t("Rating 1 to 5"), "star-outline", "numbers", numberOf),
  RATING_1_10: type(() => t("Rating 1 to 10"), "star-outline", "numbers", numberOf),
  RATING_CUSTOM: type(() => t("Rating"), "star-outline", "numbers", numberOf, false),
  FORMULA: type(() => t("Formula"), "equal", "numbers", formulaOf, false),
  DATE: type(() => t("Date"), "calendar-outline", "times", dateOf(DATE, fromChosenDay)),
  TIME: type(() => t("Time"), "clock-outline", "times", dateOf(TIME)),
  DATE_TIME: type(() => t("Date and Time"), "calendar-clock", "times", dateOf(`${DATE} ${TIME}`)),
  STOPWATCH: type(() => t("Stopwatch"), "timer-outline", "times", stopwatchOf),
  PHOTO: type(() => t("Photo"), "camera-outline", "captures", photosOf),
  SIGNATURE: type(
    () => t("Signature"),
    "pencil",
    "captures",
    said(() => t("Signed")),
  ),
  EMPLOYEE: person(true),
  PERSON: person(false),
  BARCODE: type(
    () => t("Barcode"),
    "barcode-scan",
    "captures",
    said(() => t("Scanned")),
  ),
  QR_CODE: type(
    () => t("QR Code"),
    "qrcode-scan",
    "captures",
    said(() => t("Scanned")),
    false,
  ),
  SUBTITLE: type(() => t("Subtitle"), "text-box-outline", "layout", nothing),
  TEXT: type(() => t("Text"), "note-text-outline", "layout", nothing),
  SUB_LIST: type(() => t("Sub-list"), "format-list-checks", "others", nothing, false),
  ASSETS: type(() => t("Assets"), "toolbox", "others", assetsOf, false),
} satisfies Record<ItemTypeName, unknown>;

/** Undefined for a type that is newer than this version of the application. */
const getConfig = (itemType: string | null | undefined) =>
  Object.hasOwn(createListItemTypeConfig, itemType ?? "")
    ? createListItemTypeConfig[itemType as ItemTypeName]
    : undefined;

/**
 * An unknown type has no icon, so callers must expect undefined.
 */
export const getItemIcon = (itemType: string | null | undefined) => getConfig(itemType)?.iconText;

/** The answer in one line, for summaries. */
export const getAnswerText = (itemType: string | null | undefined, item: SummarisedItem): string =>
  getConfig(itemType)?.getResultText(item) || t("N/A");
