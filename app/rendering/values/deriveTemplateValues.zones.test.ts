/*
 * Derives the values of single items of many types and compares them with what a label should say,
 * then repeats dates and times in several languages and time zones. `derive` wraps one item in a
 * document, a label, a template and a context at a fixed time, so that a row of a table names only
 * what differs. Language and zone hold for the whole process, so the tests that change them put
 * them back; otherwise later tests would run with them.
 */
import { afterEach, beforeAll, beforeEach, describe, expect, it, onTestFinished, test, vi } from "vitest";
import { setAppLanguage } from "../../core/languages";
import { onLocalDay } from "../../core/time";
import type { LabelFields, TemplateDocument, TemplateItem } from "../document/template";
import type { DerivationOptions } from "../document/values";
import { ensureFonts } from "../pipeline/labelFonts";
import { deriveTemplateValues } from "./deriveTemplateValues";
import { PRODUCT_NAME_KEY, RenderContext } from "./RenderContext";

const place = {
  location: { name: "Pier 7", streetAddress: "7 Pier Road", city: "Portland", state: "ME", zip: "04101" },
  employee: "Ana Silva",
};

/**
 * `settings` go into the template, `fields` into the label and `tags` into the document. `options`
 * are spread last, so they can replace the template, label, place or time that `derive` sets up.
 */
interface Given {
  readonly item?: Partial<TemplateItem>;
  readonly settings?: Readonly<Record<string, unknown>>;
  readonly fields?: LabelFields;
  readonly tags?: TemplateDocument["tags"];
  readonly variables?: Readonly<Record<string, unknown>>;
  readonly options?: Partial<DerivationOptions>;
}

/**
 * Only items and tags vary. The values are expected without any section, column or row.
 */
const documentWith = (items: TemplateDocument["layout"]["items"], tags?: TemplateDocument["tags"]) => ({
  size: { width: 2, height: 1 },
  layout: { order: [], sections: {}, columns: {}, rows: {}, items },
  tags,
});

/** What one item says, on Sunday 8 March 2026 at half past five in the afternoon. */
function derive(type: string, { item, settings, fields, tags, variables = {}, options }: Given = {}) {
  // The id `item` is also the key of the settings, and of fields that are found without a tag,
  // such as those of PriceField and SvgField.
  const document = documentWith({ item: { type, ...item } }, tags);
  const label = { name: "Soup", templateVars: { fields } };
  const template = settings ? { item: settings } : {};
  const given = { template, label, place, time: onLocalDay("2026-03-08T17:30"), ...options };
  // A context takes its price from its own labels, not from the options, so the same document,
  // template and fields are given a second time here.
  const labels = [{ template: { data: document, templateVars: template }, templateVars: { fields } }];
  return deriveTemplateValues(document, given, new RenderContext(Object.entries(variables), labels)).items
    .item;
}

const DAY = 86_400;
/**
 * The value is in seconds whatever the unit. `interval` only tells in which unit it was entered: 1
 * is hours, 2 days and 4 months.
 */
const expiry = (value: number | string, interval = 2) => ({ duration: { expiry: { value, interval } } });
/**
 * Points to the duration that `expiry` puts into the label. Without those fields a date has no
 * value.
 */
const settings = { tag: "expiry" };

// Text evaluates formulas, while TextTag, TextInput and QRcode keep "=1" as it stands. Numbers are
// rounded for people: 1.1 * 3 is 3.3000000000000003 in binary but reads 3.3, and a price of 3 *
// 0.335 = 1.005 reads 1.01. A duration of 0 means now, an empty one gives no date. 360 days
// entered as months are 360 / 30.4375 = 11.83, written as 12. Burnout counts days from Monday as
// 1, so this Sunday is 7 and a day later is 1; without a duration it falls back to the item's own
// value, or to the whole week.
test.each<[string, Given, unknown]>([
  ["Text", { settings: { input: "Keep cold" } }, "Keep cold"],
  ["Text", { settings: { input: '=origin & " beef"' }, variables: { origin: "Irish" } }, "Irish beef"],
  ["Text", { settings: { input: "=weight*3" }, variables: { weight: 1.1 } }, "3.3"],
  ["Text", { settings: { input: "= fresh =" } }, "= fresh ="],
  ["TextTag", { settings: { tag: "note" }, fields: { text: { note: "=1" } } }, "=1"],
  ["TextInput", { settings: { input: "=1" } }, "=1"],
  ["MultiSelectInput", { settings: { input: ["Milk", "Eggs"] } }, "Milk, Eggs"],
  ["WeightInput", { settings: { input: "1.250", defaultUnit: "kg" } }, "1.250 kg"],
  ["WeightInput", { settings: { input: "", unit: "kg" } }, ""],
  ["NetWeightInput", { settings: { input: "12", unit: "OZ" } }, "NET WT 12 OZ (340 g)"],
  ["NetWeightInput", { settings: { input: "12", unit: "stones" } }, undefined],
  ["Employee", {}, "Ana Silva"],
  ["Location", {}, "Pier 7\n7 Pier Road\nPortland ME 04101"],
  ["Location", { settings: { details: ["city"] } }, "Portland"],
  ["Company", {}, undefined],
  ["ProductName", {}, "Soup"],
  ["ProductName", { variables: { [PRODUCT_NAME_KEY]: "Clam chowder" } }, "Clam chowder"],
  [
    "ProductField",
    { settings: { product: "Country of origin" }, variables: { "Country of origin": "IE" } },
    "IE",
  ],
  ["Price", { settings: { price: "=cost*3", currency: "$" }, variables: { cost: 0.335 } }, "$1.01"],
  ["Price", { settings: { price: 5, currency: "USD" } }, "USD 5.00"],
  ["Price", { settings: { price: "=missing" } }, undefined],
  ["PriceField", { fields: { price: { item: { price: "2.5", currency: "€" } } } }, "€2.50"],
  ["Date", { settings, fields: expiry(7 * DAY) }, "3/15/26"],
  ["Date", { settings, fields: expiry("") }, undefined],
  ["Date", { settings }, undefined],
  ["Date", { settings: { ...settings, format: "dddd", capitalization: 2 }, fields: expiry(0) }, "SUNDAY"],
  ["Time", { settings, fields: expiry(DAY / 2) }, "05:30 AM"],
  ["Duration", { settings, fields: expiry(3 * DAY) }, "3 days"],
  ["Duration", { settings, fields: expiry(5400, 1) }, "1.5 hours"],
  ["Duration", { settings, fields: expiry(360 * DAY, 4) }, "12 months"],
  ["DurationDate", { settings: { input: onLocalDay("2026-12-31").unix() } }, "12/31/26"],
  ["QRcode", { settings: { input: "=1" } }, "=1"],
  ["QrCodeField", { settings: { tag: "a" }, fields: { qrcode: { a: "A" } } }, "A"],
  ["SvgField", { fields: { svg: { item: "<svg/>" } } }, "<svg/>"],
  ["Burnout", { settings: { durationTag: "expiry" }, fields: expiry(0) }, [7]],
  ["Burnout", { settings: { durationTag: "expiry" }, fields: expiry(DAY) }, [1]],
  ["Burnout", { settings: { durationTag: "expiry" }, fields: expiry(""), item: { value: [2, 3] } }, [2, 3]],
  ["Burnout", {}, [1, 2, 3, 4, 5, 6, 7]],
  ["SelectInput", {}, "{NOT IMPLEMENTED}"],
  ["Hologram", {}, "{NOT IMPLEMENTED}"],
])("%s with %o says %s", (type, given, value) => expect(derive(type, given)?.value).toEqual(value));

describe("a barcode", () => {
  it("is a text as it stands, or made of parts that may be formulas", () => {
    // A code given as one text is not evaluated, even if it begins with "=".
    expect(derive("Barcode", { settings: { input: "=1", format: "ean8" } })).toEqual({
      value: "=1",
      format: "ean8",
    });
    // The leading zero of the maker survives because the variable is a text. The sum comes out as
    // the text "5", not as a number.
    const input = { manufacturerCode: "=maker", numberSystem: "0", productCode: "=2+3" };
    expect(derive("Barcode", { settings: { input }, variables: { maker: "01234" } })?.value).toMatchObject({
      manufacturerCode: "01234",
      numberSystem: "0",
      productCode: "5",
    });
  });

  it("has no value when a formula of it fails: zeros there would be another product's code", () => {
    // Only the first part fails, yet the whole barcode must go without a value. A missing variable
    // and an empty one count alike.
    const input = { manufacturerCode: "=maker", productCode: "12345" };
    for (const variables of [{}, { maker: "" }])
      expect(derive("Barcode", { settings: { input }, variables })?.value).toBeUndefined();
  });

  it("comes from the label, or else from the template", () => {
    const given = { settings: { tag: "upc" }, tags: { barcode: { upc: "111" } } };
    expect(derive("BarcodeField", given)?.value).toBe("111");
    expect(derive("BarcodeField", { ...given, fields: { barcode: { upc: "222" } } })?.value).toBe("222");
    expect(derive("BarcodeField", { settings: { tag: "other" } })?.value).toBeUndefined();
  });

  it("may hold the price", () => {
    const input = { productCodeSource: "calculatedFromPrice" };
    // The document has a Price item in each case; without a price only its settings are missing.
    const codeFor = (price?: number | string) => {
      const items = { code: { type: "Barcode" }, price: { type: "Price" } };
      const document = documentWith(items);
      const template = { code: { input }, ...(price && { price: { price } }) };
      const labels = [{ template: { data: document, templateVars: template } }];
      const options = { template, label: { name: "" } };
      return deriveTemplateValues(document, options, new RenderContext([], labels)).items.code?.value;
    };
    // The code holds hundredths: 1.25 becomes 125. The row with 1.1 guards the rounding, as 1.1 *
    // 100 is 110.00000000000001 in binary.
    expect([codeFor(1.25), codeFor(1.1), codeFor(), codeFor("=missing")]).toMatchObject([
      { productCode: "125" },
      { productCode: "110" },
      { productCode: "0" },
      { productCode: "NaN" },
    ]);
  });
});

// `organic` is 0 here, so "=organic" gives 0 and hides the picture, while "=organic + 1" gives 1
// and shows it. Plain texts are judged too: "FALSE", "null" and "0" hide it. No condition, or an
// empty one, hides nothing.
test.each([
  [undefined, false],
  ["", false],
  ["=organic", true],
  ["=organic + 1", false],
  ["FALSE", true],
  ["null", true],
  ["0", true],
  ["True", false],
  ["yes", false],
])("a picture that is wanted when %s: hidden is %s", (condition, isHidden) => {
  const given = { settings: { imageData: "<svg/>", condition }, variables: { organic: 0 } };
  expect(derive("InfoLibImage", given)).toEqual({ value: "<svg/>", isHidden });
});

it("tells what went wrong, and how the label was laid out before", () => {
  const document = documentWith({ a: { type: "Text" }, b: { type: "Text" } });
  const label = { name: "", templateVars: { cache: { rows: {} } } };
  // No context is passed, so the default one has no variables and "=missing" fails. Item b has no
  // settings but still gets its entry.
  const values = deriveTemplateValues(document, { template: { a: { input: "=missing" } }, label });
  expect(values).toMatchObject({
    items: { b: {} },
    debug: false,
    cache: { rows: {} },
    errors: [{ type: "FormulaEvaluationError" }],
  });
});

// For lot codes: year and day, then the week with its year, first as Americans count it, then by ISO.
const CODES = "YYDDDD DDD [D] w ww gggg [W] W WW GGGG";

// The days lie mostly around the turn of a year, where the two ways of counting disagree. 31
// December 2026 is a Thursday: the American week that holds 1 January is already week 1 of 2027,
// while by ISO the Thursday keeps the week in 2026, as its week 53. The rows of 2028 come after a
// leap day has moved the count of days.
test.each([
  ["2020-12-31", "20366 366 D 1 01 2021 W 53 53 2020"],
  ["2021-01-01", "21001 1 D 1 01 2021 W 53 53 2020"],
  ["2022-12-31", "22365 365 D 53 53 2022 W 52 52 2022"],
  ["2023-01-01", "23001 1 D 1 01 2023 W 52 52 2022"],
  ["2024-12-31", "24366 366 D 1 01 2025 W 1 01 2025"],
  ["2026-12-31", "26365 365 D 1 01 2027 W 53 53 2026"],
  ["2028-02-29", "28060 60 D 10 10 2028 W 9 09 2028"],
  ["2028-07-30", "28212 212 D 32 32 2028 W 30 30 2028"],
])("%s has the same lot codes for everybody, everywhere, all day long: %s", async (day, codes) => {
  // Registered before the loops, so that zone and language are restored even when an expectation
  // fails halfway.
  onTestFinished(() => void vi.unstubAllEnvs());
  onTestFinished(() => setAppLanguage("en"));
  // Weeks begin on Monday in Russian, which must not shift the American week numbers. The zones
  // lie on both sides of UTC and the clocks at both ends of the day, so a day taken from UTC would
  // be wrong in some round: 23:59 in Los Angeles is already the next day there, and 00:00 in
  // Auckland still the day before.
  for (const language of ["en", "ru"])
    for (const zone of ["America/Los_Angeles", "Africa/Cairo", "Pacific/Auckland"])
      for (const clock of ["00:00", "23:59"]) {
        await setAppLanguage(language);
        vi.stubEnv("TZ", zone);
        // Made after the zone is set, so that the day is one of that zone.
        const options = { time: onLocalDay(`${day}T${clock}`) };
        const given = { settings: { ...settings, format: CODES }, fields: expiry(0), options };
        expect(derive("Date", given)?.value).toBe(codes);
      }
});

describe("in other languages", () => {
  beforeAll(ensureFonts);
  afterEach(() => setAppLanguage("en"));

  it("everybody can tell morning from evening", async () => {
    await setAppLanguage("ru");
    const write = (format?: string) =>
      derive("Time", { settings: { ...settings, format }, fields: expiry(0) })?.value;
    // The name of the day is Russian, but AM and PM stay Latin, also in small letters for `a`. The
    // A in brackets is copied, not read as a part of the format.
    expect([write(), write("dddd, h:mma [A]")]).toEqual(["05:30 PM", "воскресенье, 5:30pm A"]);
  });

  // The month keeps its basic form, as in "8. март", and the short date stays month first in each
  // language.
  test.each([
    ["de", "Sonntag, 8. März", "3/08/26", "$1.50"],
    ["es", "domingo, 8. marzo", "3/08/26", "$1.50"],
    ["ru", "воскресенье, 8. март", "3/08/26", "$1.50"],
  ])("%s has its own names of days, but the same dates and prices", async (language, long, short, price) => {
    await setAppLanguage(language);
    const fields = expiry(0);
    const options = { time: onLocalDay("2026-03-08") };
    const format = "dddd, D. MMMM";
    expect(derive("Date", { settings: { ...settings, format }, fields, options })?.value).toBe(long);
    expect(derive("Date", { settings, fields, options })?.value).toBe(short);
    expect(derive("Price", { settings: { price: 1.5, currency: "$" } })?.value).toBe(price);
  });

  test.each(["ar", "ja", "ko", "zh-cn"])(
    "%s has no letters on labels, which are in English",
    async (language) => {
      await setAppLanguage(language);
      // Three days after Sunday 8 March is Wednesday 11 March. Whole days move only the date, so
      // the time below is still half past five.
      const fields = expiry(3 * DAY);
      const format = "dddd, D. MMMM";
      expect(derive("Date", { settings: { ...settings, format }, fields })?.value).toBe(
        "Wednesday, 11. March",
      );
      expect(derive("Time", { settings, fields })?.value).toBe("05:30 PM");
      expect(derive("Duration", { settings, fields })?.value).toBe("3 days");
    },
  );

  it("keeps marks for the direction of Arabic out of dates", async () => {
    await setAppLanguage("ar");
    const fields = expiry(3 * DAY);
    // The format `L` follows the language and puts the day first. `toBe` compares every character,
    // so an invisible mark would fail here although both texts look the same.
    expect(derive("Date", { settings: { ...settings, format: "L" }, fields })?.value).toBe("11/3/2026");
  });
});

describe("in the night on which clocks go back", () => {
  beforeEach(() => vi.stubEnv("TZ", "America/New_York"));
  afterEach(() => vi.unstubAllEnvs());

  it("what keeps for a day ends on the next one", () => {
    // This day has 25 hours in New York, so 86,400 seconds after 00:30 it is 23:30 on the same 1
    // November. Adding a calendar day instead of seconds gives the 2nd.
    const options = { time: onLocalDay("2026-11-01T00:30") };
    expect(derive("Date", { settings, fields: expiry(DAY), options })?.value).toBe("11/02/26");
  });
});
