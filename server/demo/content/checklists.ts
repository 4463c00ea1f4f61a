/*
 * Describes the demo's checklists as plain data: their schedules, the people who do them, and
 * items with the answers they got on past days. Small functions build the items, each for one kind
 * of question, and all of them go through "item". They run while the module loads, so they and the
 * shared constants have to stand above the lists that use them. Nothing is written to a database
 * here. Code elsewhere turns titles, texts and positions into ids, which makes these words keys as
 * well as things to read.
 */
import { ItemType } from "../../../app/database/entities";
import { enums } from "../../../app/graphql/types/enums";
import { stripChartId } from "../documents/stripChart";
import { documentIdOf } from "./library";
import type { RoleName } from "./people";

/** A flag that an answer can get. */
export interface DemoFlag {
  /**
   * The flag's identity: its id is derived from the name alone. Items that use the same name share
   * one row, so symbol and color should then be the same too.
   */
  readonly name: string;
  readonly symbol: string;
  /**
   * Six hexadecimal digits without a leading "#", as in "B91C1C".
   */
  readonly textColor: string;
}

/**
 * The least that a list needs to have its items identified. A DemoChecklist fits this shape as
 * well, so code that works with a list and a position takes both; lists that open from an item
 * have no more than this.
 */
export interface ItemsOfList {
  /**
   * A key as well as a heading. Alerts find their checklist by this title, so a new title has to
   * be changed there too.
   */
  readonly title: string;
  /**
   * The order matters beyond display: an item's id is made from its list and its position. An item
   * put in at position 3 shifts the ids of all that follow, so they no longer match rows written
   * before.
   */
  readonly items: readonly DemoItem[];
}

/**
 * Only type, text and required are in every item. The rest depends on the kind of question, and
 * the compiler doesn't check that they fit together: a formula on a checkmark would pass. The
 * functions below set the fields that belong together.
 */
export interface DemoItem {
  /**
   * One of the numbers in ItemType. It also decides how an answer is meant: 1 is "yes" for a
   * YesNo, but one of five steps for a Rating_1_5.
   */
  readonly type: number;
  /**
   * Other items of the same list refer to this text, in afterNoTo and in the braces of a formula,
   * so a change has to be made there as well. The same text may stand in several lists, as
   * "Walk-in cooler" does, because the id also depends on the list.
   */
  readonly text: string;
  /**
   * The function "item" sets it to true unless told otherwise. Headings, notes, remarks and
   * optional items turn it off.
   */
  readonly required: boolean;
  /** The answer on past days. */
  readonly answer?: string | number;
  /** The answer on some of these days: food that was too warm. */
  readonly warmAnswer?: number;
  /**
   * An answer, and each key in scores, must repeat one of these labels exactly, because the id of
   * an option is derived from its label.
   */
  readonly options?: readonly string[];
  /** The answer may be several options or several people. */
  readonly isMultiResult?: true;
  /**
   * In the item's own unit, which its template may change. Left out, there is no lower bound, as
   * for cold food, where only too warm matters.
   */
  readonly min?: number;
  /**
   * In the same unit as min: 41 is meant in Fahrenheit, but the yogurt has 5 beside the unit
   * CELSIUS and the fryer's oil 24 beside TPM. A bound copied to an item with another unit has to
   * be converted.
   */
  readonly max?: number;
  /** Name of the place whose sensor measures it. */
  readonly sensor?: string;
  /** Calculates with the answers of other items, named by their texts in braces. */
  readonly formula?: string;
  /** The list that opens with this item. */
  readonly subList?: ItemsOfList;
  /** Score of each answer, by number or option. */
  readonly scores?: Readonly<Record<string, number>>;
  /** Somebody who looks after the item in all its lists. */
  readonly assignedTo?: string;
  /** Shown only after this question was answered with "no". */
  readonly afterNoTo?: string;
  /** Flag and list that follow the answer "no". */
  readonly ifNo?: { readonly flag: DemoFlag; readonly list: ItemsOfList };
  /**
   * Raised by a value outside min and max, so it needs at least one of them. Unlike ifNo it brings
   * no list. If an item had both, only the flag of ifNo would be written.
   */
  readonly ifOutOfRange?: DemoFlag;
  /** More columns of the item's template. */
  readonly template?: Readonly<Record<string, string | number | null>>;
}

/** Times are local. A list shows some hours before it is due. */
export type Schedule =
  | { readonly every: "day"; readonly due: readonly string[]; readonly hoursBefore: number }
  /** 0 is Sunday. It shows for the whole week before. */
  | { readonly every: "week"; readonly on: number; readonly due: string }
  /** Never due. When one is finished, the next one opens. */
  | { readonly every: "time it is needed" };

/**
 * A list that stands on its own, with a schedule and people. The optional marks can only be true
 * or left out, so a missing one means no.
 */
export interface DemoChecklist {
  readonly title: string;
  /**
   * Has to be one of the names in "folders" below. It is an ordinary string, so the compiler
   * doesn't catch a misspelled one.
   */
  readonly folder: string;
  /** A task if left out. */
  readonly listType?: "LOG";
  /** If missing, the list is for everybody. */
  readonly roles?: readonly RoleName[];
  /**
   * The value of "every" tells which other fields exist, so check it before reading "due". A daily
   * list may have several times: with 11:00 and 16:30 and three hours before, the line check shows
   * from 8:00 and from 13:30. A weekly list has one time, and a list for when it is needed has
   * none.
   */
  readonly schedule: Schedule;
  /** People who do the list on an ordinary day. */
  readonly doneBy: readonly string[];
  /**
   * The person to whom the whole list belongs. This is apart from assignedTo of an item, which
   * concerns that item alone and gets a row of its own among the consequences.
   */
  readonly assignedTo?: string;
  /** Items are submitted as they are done, and then disappear from the list. */
  readonly submitsItems?: true;
  /** Somebody has begun today's list. */
  readonly isBegun?: true;
  /** On some past days nobody has done it. */
  readonly isForgotten?: true;
  /**
   * May hold items with lists of their own, in subList or ifNo. Those are not checklists
   * themselves: they have no schedule and no folder.
   */
  readonly items: readonly DemoItem[];
}

/**
 * Columns for an item's template, to be spread or given as they are. The function "optional" puts
 * this one first, so a template passed to it can replace naType.
 */
const NOT_APPLICABLE = { naType: 0 };
/**
 * The same column with its other value. It stands in place of NOT_APPLICABLE, never beside it,
 * since an item has one naType.
 */
const OUT_OF_ORDER = { naType: 1 };

/**
 * The base of all items below. What is in "more" comes last and therefore wins, which is how
 * required becomes false. The spread is shallow: a template given here is taken whole and not
 * merged with another one.
 */
const item = (type: number, text: string, more: Partial<DemoItem> = {}): DemoItem => ({
  type,
  text,
  required: true,
  ...more,
});
/**
 * Nothing can be answered here, so it must not be required, and it has no answer for past days. It
 * still takes up a position in its list and so counts for the ids of the items after it.
 */
const heading = (text: string) => item(ItemType.Subtitle, text, { required: false });
/**
 * Like a heading it is only read. It is not required and has no answer.
 */
const note = (text: string) => item(ItemType.Text, text, { required: false });
/**
 * Done on past days: 1 is the answer of a checkmark that is set.
 */
const check = (text: string) => item(ItemType.Checkmark, text, { answer: 1 });
/**
 * Stored as 1 for yes and 0 for no. Scores use these numbers as keys, and the condition behind
 * afterNoTo compares with "0", so the three have to agree. The default is the answer that most
 * questions here want; a question about pests has to be given "no".
 */
const yesNo = (text: string, answer: "yes" | "no" = "yes") =>
  item(ItemType.YesNo, text, { answer: answer === "yes" ? 1 : 0 });
/**
 * The answer can't be left out, unlike that of remarks: the item is required, so past days need
 * one.
 */
const entry = (text: string, answer: string) => item(ItemType.ShortEntry, text, { answer });
/**
 * Without an answer the field is there but undefined, as in the weekly inventory. This is allowed
 * because the item isn't required.
 */
const remarks = (text: string, answer?: string) =>
  item(ItemType.FreeResponse, text, { required: false, answer });
/**
 * The type asks for at least one option, because the first one is the answer on past days.
 * "Halibut", "Short rib", "Squash risotto" thus gives "Halibut". Reordering the options changes
 * the past. A question with several answers is built with "item" directly, to add isMultiResult.
 */
const choice = (text: string, ...options: readonly [string, ...string[]]) =>
  item(ItemType.MultipleChoice, text, { options, answer: options[0] });
/**
 * Has no bounds. Two of these feed the formula for portions of soup: 12 left and 40 made give 52.
 * That sum is typed in as the formula's own answer, so whoever changes one of the numbers has to
 * change it too.
 */
const number = (text: string, answer: number) => item(ItemType.Number, text, { answer });
/** Degrees Fahrenheit; a bound left out is open. */
const temperature = (text: string, answer: number, more: Pick<DemoItem, "min" | "max" | "sensor">) =>
  item(ItemType.Measurement, text, { answer, ...more });
/** With a thermometer, which records by itself once it has settled where food is safe. In the air it never does. */
const probed = (
  text: string,
  answer: number,
  bounds: Pick<DemoItem, "min" | "max">,
  template: DemoItem["template"] = {},
) =>
  item(ItemType.Measurement, text, {
    answer,
    ...bounds,
    ifOutOfRange: { name: "Out of range", symbol: "!", textColor: "B91C1C" },
    template: {
      probeEnabled: 1,
      requireProbe: enums.ProbeRequirementEnum.OPTIONAL,
      autoRecordFoodSafety: 1,
      ...template,
    },
  });
/** An item that nobody has to answer, and that nobody answered on days that have passed. */
const optional = (type: number, text: string, template: DemoItem["template"] = {}) =>
  item(type, text, { required: false, template: { ...NOT_APPLICABLE, ...template } });

/** An item with a document, which opens from it or is shown in it. */
const shown = (text: string, place: readonly [string, string, string], displayFileInline: 0 | 1 = 1) =>
  item(ItemType.Checkmark, text, {
    answer: 1,
    template: { fileId: documentIdOf(...place), displayFileInline },
  });

/**
 * Only an upper bound, so 33 is as fine as 41. Lists spread it to add a sensor, and the fish
 * drawer has a stricter bound of its own, 38.
 */
const COLD = { max: 41 };
/**
 * Zero is a real bound here and not a missing one, so test for undefined rather than for a falsy
 * value. The walk-in freezer with -4 is within it.
 */
const FROZEN = { max: 0 };
/**
 * Only a lower bound: food that is kept hot can't be too hot. Roast chicken doesn't use it, as it
 * has to reach 165.
 */
const HOT = { min: 135 };

/** Nobody may type the value in, apart from administrators. */
const MEASURED_ONLY = { manualEntryEnabled: 0 };
/** The thermometer waits for a tap, however safe the food is. */
const RECORDED_BY_HAND = { autoRecordFoodSafety: 0 };

/** The code that a browser under test sees in place of a camera's pictures. */
const SHOWN_CODE = "KEVRA-DEMO-CODE";

/** What to do where a way out is not free. */
const clearing: ItemsOfList = {
  title: "Clear the way out",
  items: [
    check("Everything in the way is put where it belongs"),
    check("The door opens from inside without a key"),
    remarks("Who was told?", "The whole crew, at the handover."),
  ],
};

/**
 * Opens from an item of the opening list. That item holds this object itself, so the equal wording
 * of its text and this title is not what connects them.
 */
const coffeeStation = {
  title: "Coffee and tea station",
  items: [
    check("Espresso machine is warm and flushed"),
    check("Milk is fresh and cold"),
    yesNo("Are cups and saucers clean?"),
  ],
};

/**
 * The names that the checklists repeat in their "folder". Renaming one here means renaming it in
 * each of its lists.
 */
export const folders = ["Kitchen", "Food safety", "Front of house", "Cleaning"];

/**
 * Some items work together across functions. In the safety walk, the ways out are answered with
 * "no", which is 0: this scores 0 instead of 10, raises the "Hazard" flag, brings the list for
 * clearing the way, and lets the next item show, whose afterNoTo repeats the question. The sliced
 * tomatoes have 38 on ordinary days and a warmAnswer of 45, which is above the 41 of COLD. Keep
 * such pairs in step when changing a text, an answer or a bound.
 */
export const checklists: readonly DemoChecklist[] = [
  {
    title: "Opening kitchen",
    folder: "Kitchen",
    schedule: { every: "day", due: ["10:30"], hoursBefore: 10 },
    doneBy: ["Priya Raman", "Daniel Okafor"],
    items: [
      note("Wash your hands and put on a clean apron before you touch anything."),
      heading("Switch on"),
      check("Lights, hoods and gas are on"),
      optional(ItemType.Stopwatch, "How long does the flat-top take to get hot?"),
      heading("Cold storage"),
      temperature("Walk-in cooler", 37, { ...COLD, sensor: "Walk-in cooler" }),
      // The sensor exists, but somebody has yet to connect the item with it.
      item(ItemType.Measurement, "Milk in the door", { answer: 38, ...COLD, template: { sensorEnabled: 1 } }),
      yesNo("Is everything dated and within its date?"),
      optional(ItemType.QrCode, "Scan the code at the walk-in door", { calculatedItemFormula: SHOWN_CODE }),
      optional(ItemType.Barcode, "Scan the milk that is opened first"),
      optional(ItemType.Photo, "Photo of the walk-in shelves", { allowGalleryImage: 1 }),
      item(ItemType.Date, "Oldest date on the shelves", { required: false, template: NOT_APPLICABLE }),
      heading("Stations"),
      item(ItemType.SubList, "Coffee and tea station", {
        subList: coffeeStation,
        required: false,
        template: OUT_OF_ORDER,
      }),
      item(ItemType.Number, "Sanitizer strength (ppm)", {
        answer: 200,
        template: { fileId: stripChartId, displayFileInline: 1 },
      }),
      item(ItemType.Rating_1_5, "How sharp are the knives?", { answer: 4 }),
      item(ItemType.Rating_1_10, "How clean did the night crew leave the kitchen?", { answer: 9 }),
      item(ItemType.RatingCustom, "Burners that light at once", { answer: 6, min: 0, max: 6 }),
      optional(ItemType.Assets, "Which machine needs care?"),
      heading("Today"),
      entry("Soup of the day", "Roasted tomato"),
      number("Portions left from yesterday", 12),
      number("Portions made today", 40),
      item(ItemType.Formula, "Portions of soup", {
        answer: 52,
        formula: "{Portions left from yesterday} + {Portions made today}",
      }),
      choice("Special of the day", "Halibut", "Short rib", "Squash risotto"),
      item(ItemType.Employee, "Who runs the line?", { answer: "Daniel Okafor" }),
      optional(ItemType.Time, "When does the fish delivery come?"),
      optional(ItemType.DateTime, "Next visit of the hood cleaners"),
      remarks("Anything the line should know?", "Short on halibut until the noon delivery."),
      optional(ItemType.Signature, "Opened by"),
    ],
  },
  {
    title: "Line check",
    folder: "Food safety",
    schedule: { every: "day", due: ["11:00", "16:30"], hoursBefore: 3 },
    doneBy: ["Daniel Okafor", "Tom Becker"],
    isBegun: true,
    items: [
      heading("Cold line"),
      { ...temperature("Sliced tomatoes", 38, COLD), warmAnswer: 45 },
      temperature("Caesar dressing", 37, COLD),
      temperature("Raw chicken", 35, COLD),
      temperature("Oysters", 36, COLD),
      heading("Hot line"),
      temperature("Chowder", 161, HOT),
      temperature("Mashed potatoes", 148, HOT),
      temperature("Braised short rib", 155, HOT),
      yesNo("Did everything taste right?"),
      yesNo("Are portions and garnishes as in the recipe book?"),
    ],
  },
  {
    title: "Buffet temperatures",
    folder: "Food safety",
    schedule: { every: "time it is needed" },
    doneBy: ["Hannah Lindqvist"],
    items: [
      probed("Cut melon", 38, COLD),
      probed("Smoked salmon", 36, COLD),
      probed("Potato salad", 39, COLD),
      probed("Coleslaw", 38, COLD),
      probed("Yogurt with berries", 4, { max: 5 }, { unit: "CELSIUS" }),
      probed("Sliced ham", 37, COLD),
      probed("Scrambled eggs", 149, HOT),
      probed("Bacon", 152, HOT),
      probed("Breakfast potatoes", 158, HOT),
      probed("Oatmeal", 161, HOT),
      probed("Tomato soup", 167, HOT),
      probed("Roast chicken", 172, { min: 165 }),
      probed("Oil of the fryer", 14.5, { max: 24 }, { unit: "TPM", autoRecordAlways: 1 }),
    ],
  },
  {
    title: "Raw bar",
    folder: "Food safety",
    schedule: { every: "time it is needed" },
    doneBy: ["Tom Becker", "Priya Raman"],
    items: [
      { ...temperature("Fish drawer", 33, { max: 38, sensor: "Fish drawer" }), template: MEASURED_ONLY },
      // Nobody turns it for weeks.
      {
        ...temperature("What is the fish drawer set to?", 34, { max: 38 }),
        template: { usePreviousResult: 1 },
      },
      probed("Oysters on ice", 36, COLD, { ...MEASURED_ONLY, ...RECORDED_BY_HAND }),
      probed("Shrimp cocktail", 37, COLD, RECORDED_BY_HAND),
      probed("Crab salad", 38, COLD, RECORDED_BY_HAND),
      probed("Tuna tartare", 36, COLD, RECORDED_BY_HAND),
      probed("Smoked trout", 37, COLD, RECORDED_BY_HAND),
      probed("Lemon aioli", 39, COLD, RECORDED_BY_HAND),
      { ...yesNo("Is the counter clean?"), template: { allowGalleryImage: 1 } },
      { ...entry("What did you do about it?", "Scrubbed it"), afterNoTo: "Is the counter clean?" },
    ],
  },
  {
    title: "Cooler and freezer temperatures",
    folder: "Food safety",
    schedule: { every: "day", due: ["08:00", "14:00", "20:00"], hoursBefore: 4 },
    doneBy: ["Tom Becker", "Lucía Herrera"],
    items: [
      temperature("Walk-in cooler", 37, { ...COLD, sensor: "Walk-in cooler" }),
      temperature("Walk-in freezer", -4, { ...FROZEN, sensor: "Walk-in freezer" }),
      temperature("Fish drawer", 33, { max: 38, sensor: "Fish drawer" }),
      temperature("Salad station", 39, { ...COLD, sensor: "Salad station" }),
      temperature("Dessert fridge", 38, { ...COLD, sensor: "Dessert fridge" }),
      temperature("Bar fridge", 40, { ...COLD, sensor: "Bar fridge" }),
    ],
  },
  {
    title: "Cooling log",
    folder: "Food safety",
    schedule: { every: "time it is needed" },
    doneBy: ["Tom Becker"],
    items: [
      note("From 135 °F to 70 °F within two hours, then to 41 °F within four more."),
      entry("Product", "Veal stock"),
      choice("Cooled in", "Ice bath", "Blast chiller", "Shallow pans"),
      temperature("At the start", 140, HOT),
      temperature("After two hours", 66, { max: 70 }),
      temperature("After six hours", 39, COLD),
      yesNo("Was it covered, labeled and dated?"),
      optional(ItemType.QrCode, "Scan the code at the walk-in cooler", {
        calculatedItemFormula: "WALK-IN-COOLER",
      }),
    ],
  },
  {
    title: "Receiving a delivery",
    folder: "Kitchen",
    schedule: { every: "time it is needed" },
    doneBy: ["Priya Raman", "Marcus Bell"],
    items: [
      note("Refuse what is damaged, warm or past its date, and write it on the invoice."),
      entry("Supplier", "North Cove Seafood"),
      check("The truck is clean and cold"),
      temperature("Warmest box on the truck", 36, COLD),
      yesNo("Are all packages whole and dry?"),
      yesNo("Do the amounts match the invoice?"),
      check("Cold goods are put away within 15 minutes"),
      entry("What was sent back?", "Nothing"),
      optional(ItemType.Photo, "Photo of the invoice", { allowGalleryImage: 1 }),
      optional(ItemType.Signature, "Signed by the driver"),
    ],
  },
  {
    title: "First day",
    folder: "Kitchen",
    schedule: { every: "time it is needed" },
    doneBy: ["Marcus Bell"],
    items: [
      shown("Wash your hands like this", ["Training", "Films and pictures", "Washing hands"]),
      shown("Know the temperatures", ["Food safety", "Temperatures", "Cooking and holding temperatures"]),
      shown("Read how the dishwasher works", ["Training", "Manuals", "Dishwasher"]),
      shown("Know what to do with degreaser in the eye", ["Training", "Manuals", "Degreaser data sheet"]),
      shown("Take your letter home", ["Training", "Manuals", "Welcome letter"], 0),
      yesNo("Do you have a locker?"),
    ],
  },
  {
    title: "Shift handover",
    folder: "Kitchen",
    schedule: { every: "day", due: ["15:30"], hoursBefore: 4 },
    doneBy: ["Daniel Okafor"],
    items: [
      check("Stations are restocked for the evening"),
      check("Open prep is labeled with name and time"),
      entry("Covers expected tonight", "140"),
      yesNo("Is everybody here who is on the schedule?"),
      item(ItemType.Employee, "Who runs the line tonight?", { answer: "Tom Becker" }),
      item(ItemType.Rating_1_5, "How did lunch go?", { answer: 4 }),
      item(ItemType.Rating_1_10, "How busy will the evening be?", { answer: 7, required: false }),
      item(ItemType.MultipleChoice, "What is prepped?", {
        options: ["Sauces", "Garnishes", "Fish", "Short rib", "Desserts"],
        isMultiResult: true,
        answer: "Sauces",
        template: { displayOptionsInline: 1 },
      }),
      choice("Dishes go to", "Dish machine", "Glass washer", "By hand"),
      entry("What is running low?", "Halibut, micro greens"),
      item(ItemType.Assets, "Which machine needs care?", { required: false, template: OUT_OF_ORDER }),
      item(ItemType.Time, "When does the second delivery come?", {
        required: false,
        template: NOT_APPLICABLE,
      }),
      item(ItemType.Date, "Which day is the next tasting?", { required: false, template: NOT_APPLICABLE }),
      remarks("For the evening crew", "The left fryer heats slowly; start it ten minutes earlier."),
    ],
  },
  {
    title: "Safety walk",
    folder: "Food safety",
    schedule: { every: "day", due: ["14:30"], hoursBefore: 4 },
    doneBy: ["Daniel Okafor", "Maria Alvarez"],
    items: [
      { ...yesNo("Are the hand sinks free and filled up?"), scores: { 1: 5, 0: 0 } },
      {
        ...yesNo("Are all ways out free?", "no"),
        scores: { 1: 10, 0: 0 },
        ifNo: { flag: { name: "Hazard", symbol: "!", textColor: "B91C1C" }, list: clearing },
      },
      {
        ...entry("What was in the way?", "Empty crates at the back door"),
        afterNoTo: "Are all ways out free?",
      },
      {
        ...choice("Floors", "Clean and dry", "Wet in places", "Greasy"),
        scores: { "Clean and dry": 5, "Wet in places": 2, Greasy: 0 },
      },
      item(ItemType.Rating_1_5, "How tidy is the dry storage?", {
        answer: 4,
        scores: { 1: 1, 2: 2, 3: 3, 4: 4, 5: 5 },
        assignedTo: "Marcus Bell",
      }),
    ],
  },
  {
    title: "Closing kitchen",
    folder: "Kitchen",
    schedule: { every: "day", due: ["23:30"], hoursBefore: 5 },
    doneBy: ["Tom Becker", "Lucía Herrera"],
    items: [
      heading("Food"),
      check("Hot food is cooled and in the walk-in"),
      check("Everything is covered, labeled and dated"),
      yesNo("Is raw meat stored below everything else?"),
      heading("Stations"),
      check("Grill, flat-top and fryers are off and clean"),
      check("Cutting boards are washed and sanitized"),
      check("Floors are swept and mopped, mats are hung up"),
      check("Trash and recycling are out"),
      heading("Last round"),
      check("Gas and hoods are off"),
      yesNo("Are the walk-in and freezer doors closed?"),
      entry("Locked up by", "Tom"),
    ],
  },
  {
    title: "Opening dining room",
    folder: "Front of house",
    schedule: { every: "day", due: ["11:15"], hoursBefore: 9 },
    doneBy: ["Hannah Lindqvist", "Aiko Tanaka"],
    submitsItems: true,
    items: [
      check("Tables are set and level"),
      check("Menus are clean and show today's specials"),
      check("Music and lights are on"),
      yesNo("Are the high chairs clean?"),
      check("Coffee, tea and ice are ready"),
      entry("Tables reserved for lunch", "12"),
      yesNo("Does everybody know the allergens in the specials?"),
    ],
  },
  {
    title: "Restroom check",
    folder: "Cleaning",
    schedule: { every: "day", due: ["12:00", "15:00", "18:00", "21:00"], hoursBefore: 2 },
    doneBy: ["Marcus Bell", "Aiko Tanaka", "Hannah Lindqvist"],
    isForgotten: true,
    items: [
      check("Toilets and sinks are clean"),
      check("Soap, towels and paper are filled up"),
      check("Floor is dry, trash is emptied"),
      yesNo("Does everything work?"),
    ],
  },
  {
    title: "Closing dining room",
    folder: "Front of house",
    schedule: { every: "day", due: ["23:00"], hoursBefore: 5 },
    doneBy: ["Aiko Tanaka", "Hannah Lindqvist"],
    items: [
      check("Tables and chairs are wiped down"),
      check("Espresso machine is back-flushed"),
      check("Condiments are filled up and put away cold"),
      yesNo("Does the drawer match the report?"),
      entry("Lost and found", "One blue umbrella"),
      check("Candles are out, doors are locked"),
    ],
  },
  {
    title: "Weekly deep clean",
    folder: "Cleaning",
    schedule: { every: "week", on: 0, due: "22:00" },
    doneBy: ["Lucía Herrera"],
    assignedTo: "Lucía Herrera",
    isBegun: true,
    items: [
      heading("Cooking line"),
      check("Hood filters are degreased"),
      check("Ovens are cleaned inside, racks are soaked"),
      check("Behind and under the equipment is scrubbed"),
      heading("Cold storage"),
      check("Walk-in shelves are emptied and washed"),
      check("Door gaskets are wiped and whole"),
      check("Ice machine is emptied and sanitized"),
      heading("Drains and floors"),
      check("Floor drains are brushed and flushed"),
      yesNo("Did you see any sign of pests?", "no"),
      entry("What needs a repair?", "Gasket of the salad station"),
    ],
  },
  {
    title: "Weekly inventory",
    folder: "Kitchen",
    roles: ["General manager", "Chef"],
    schedule: { every: "week", on: 1, due: "12:00" },
    doneBy: ["Daniel Okafor"],
    assignedTo: "Daniel Okafor",
    items: [
      number("Halibut (lb)", 24),
      number("Chicken, whole", 18),
      number("Flour, 50 lb bags", 3),
      number("Frying oil, jugs", 5),
      yesNo("Is the order for the week sent?"),
      remarks("Waste worth talking about"),
    ],
  },
];
