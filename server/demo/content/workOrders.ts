/*
 * Describes the work orders of the demo in three layers: templates made of properties, the
 * equipment they are about, and orders that fill the templates in. Nothing is linked by id here.
 * An order names its template by title, its equipment and people by name, and its answers by the
 * text of the property. The compiler checks none of these strings, so whoever rewords a title, a
 * text or an option has to reword the orders that use it too.
 */
import { ItemType } from "../../../app/database/entities";
import type { DemoItem } from "./checklists";

/**
 * A checklist item with one addition, so work orders can use the same item types and settings as
 * checklists.
 */
export interface DemoProperty extends DemoItem {
  /** Marks the property that is the priority or status of the work order. */
  readonly attribute?: "PRIORITY" | "STATUS";
}

/**
 * Makes a property that is optional unless `more` says otherwise. `more` is spread last, so it
 * wins over the defaults: `{ required: true }` turns `required: false` around, and a `type` or
 * `text` in it would replace the arguments as well.
 */
const property = (type: number, text: string, more: Partial<DemoProperty> = {}): DemoProperty => ({
  type,
  text,
  required: false,
  ...more,
});

/**
 * This and the properties below are single objects that several templates share, so a change to
 * one shows in each template that lists it. The orders answer this one with one of these options,
 * letter for letter.
 */
const where = property(ItemType.MultipleChoice, "Where is it?", {
  required: true,
  options: [
    "Hot line",
    "Cold line",
    "Prep kitchen",
    "Dish room",
    "Bar",
    "Dining room",
    "Restrooms",
    "Outside",
  ],
});
/**
 * Shared by the templates for repairs and for buildings. The one for pests asks what was seen
 * instead.
 */
const problem = property(ItemType.FreeResponse, "What is wrong?", { required: true });
/**
 * Optional, and in all four templates.
 */
const photo = property(ItemType.Photo, "Photo");
/**
 * Found by its `attribute` and not by its text, which is an ordinary label. It is required, so
 * each order below has a value for it.
 */
const priority = property(ItemType.MultipleChoice, "Priority", {
  required: true,
  options: ["Low", "Normal", "High", "Urgent"],
  attribute: "PRIORITY",
});
/**
 * Not required, unlike the priority, though each order below gives one. The options stand in the
 * order in which work moves on, which `earlierStatus` relies on.
 */
const status = property(ItemType.MultipleChoice, "Status", {
  options: ["Reported", "Technician called", "Waiting for parts", "Fixed"],
  attribute: "STATUS",
});
/**
 * Answered with a number and not with text, as in 312.5 for the ice machine.
 */
const cost = property(ItemType.Number, "Cost ($)");

/**
 * A kind of work order, with its properties in the order in which `items` lists them.
 */
export interface DemoWorkOrderTemplate {
  /**
   * What `template` of an order has to repeat exactly.
   */
  readonly title: string;
  /**
   * A short code that differs from template to template.
   */
  readonly referenceName: string;
  /**
   * Texts have to be unique within one template, since the values of an order are keyed by them.
   * Two properties with the same text could not have different answers.
   */
  readonly items: readonly DemoProperty[];
}

/**
 * All templates contain the shared photo, priority and status, so any order can have these
 * whatever it is about. The rest varies: places are asked for in the first three, and equipment in
 * the first and the last.
 */
export const workOrderTemplates: readonly DemoWorkOrderTemplate[] = [
  {
    title: "Equipment repair",
    referenceName: "REP",
    items: [
      property(ItemType.Text, "Unplug what sparks, smells or leaks before you write anything down."),
      property(ItemType.Assets, "Which equipment?", { required: true }),
      where,
      problem,
      photo,
      priority,
      status,
      property(ItemType.Subtitle, "Repair"),
      property(ItemType.ShortEntry, "Repaired by"),
      cost,
    ],
  },
  {
    title: "Building and plumbing",
    referenceName: "BLD",
    items: [where, problem, photo, priority, status, cost],
  },
  {
    title: "Pest sighting",
    referenceName: "PST",
    items: [
      property(ItemType.MultipleChoice, "What did you see?", {
        required: true,
        isMultiResult: true,
        options: ["Fruit flies", "Ants", "Cockroaches", "Mice", "Droppings"],
      }),
      where,
      property(ItemType.Employee, "Who saw it?"),
      photo,
      priority,
      status,
      property(ItemType.FreeResponse, "What did pest control do?"),
    ],
  },
  {
    title: "Equipment service",
    referenceName: "SRV",
    items: [
      property(ItemType.Assets, "Which equipment?", { required: true }),
      property(ItemType.QrCode, "Code on the machine"),
      property(ItemType.Checkmark, "Unplugged before the work"),
      property(ItemType.DateTime, "When did the technician come?", { required: true }),
      property(ItemType.Measurement, "Temperature after an hour"),
      property(ItemType.Stopwatch, "How long does it take to heat up?"),
      property(ItemType.YesNo, "Does it run as it should?", { required: true }),
      property(ItemType.Rating_1_5, "How was the service?"),
      property(ItemType.Date, "Next service"),
      property(ItemType.Time, "Earliest time for it"),
      property(ItemType.MultipleChoice, "Paid by", {
        options: ["Warranty", "Contract", "Us"],
        template: { displayOptionsInline: 1 },
      }),
      photo,
      property(ItemType.Signature, "Signed by the technician", { required: true }),
      priority,
      status,
    ],
  },
];

/** Equipment that work orders are about. Each kind has a template of its own. */
export const assets: readonly {
  /**
   * Groups equipment that shares a template and a servicer. "Ice machine", for example, belongs to
   * "Refrigeration" although it stands at the bar.
   */
  readonly kind: string;
  /**
   * The "Repaired by" answers for the ice machine and the glass washer repeat the servicer of
   * their kind, so these have to change together.
   */
  readonly servicedBy: string;
  /**
   * The answers to "Which equipment?" are taken from these names. The first four of
   * "Refrigeration" are also names of sensor zones.
   */
  readonly names: readonly string[];
}[] = [
  {
    kind: "Refrigeration",
    servicedBy: "Casco Refrigeration",
    names: ["Walk-in cooler", "Walk-in freezer", "Fish drawer", "Salad station", "Ice machine"],
  },
  {
    kind: "Cooking equipment",
    servicedBy: "Tidewater Kitchen Service",
    names: ["Left fryer", "Right fryer", "Combi oven", "Flat-top"],
  },
  {
    kind: "Dish room and bar",
    servicedBy: "Beacon Machine Works",
    names: ["Dish machine", "Glass washer", "Espresso machine"],
  },
];

/**
 * One order as it stands when the demo begins. The optional fields are independent of each other:
 * the back door has a due day but nobody assigned, and the dish machine at Old Mill has somebody
 * assigned but no due day.
 */
export interface DemoWorkOrder {
  readonly title: string;
  /**
   * The title of one of `workOrderTemplates`, which decides what keys `values` may have.
   */
  readonly template: string;
  readonly place: string;
  /**
   * No two orders of the same template share a number.
   */
  readonly reference: number;
  /**
   * A distance and not a date, so the orders stay equally recent whenever the demo is set up. It
   * can be 0, as for the combi oven.
   */
  readonly daysAgo: number;
  readonly createdBy: string;
  /**
   * Absent when nobody has taken the order on, as for the dripping sink.
   */
  readonly assignedTo?: string;
  /**
   * 0 is a real value, used for the back door and the restroom tap. Only undefined means that
   * there is no due day, so a check for truthiness would lose the most pressing orders.
   */
  readonly dueInDays?: number;
  /**
   * Being closed is separate from the status "Fixed": the ants and the glass washer are fixed but
   * have no `closedBy`. Only the ice machine has both.
   */
  readonly closedBy?: string;
  /** Keys are the texts of the properties. */
  readonly values: Readonly<Record<string, string | number | readonly string[]>>;
  /**
   * The status before the present one. It is left out exactly where the status is still
   * "Reported", the first option. Elsewhere it is an earlier option, but not always the one just
   * before: the ants went from "Reported" straight to "Fixed".
   */
  readonly earlierStatus?: string;
  /**
   * Each post is a pair with the author first. Both are strings, so swapping them would still
   * compile.
   */
  readonly posts?: readonly (readonly [author: string, text: string])[];
}

/**
 * The orders repeat these names, which have to match those of the demo's places.
 */
const HARBORSIDE = "Harborside Kitchen";
const OLD_MILL = "Old Mill Kitchen";
const LIGHTHOUSE = "Lighthouse Kitchen";
const STATION = "Station Kitchen";

/**
 * Each order answers all required properties of its template. Questions that take several answers,
 * such as "Which equipment?" and "What did you see?", have arrays even for a single one, while a
 * choice of one option is a plain string. Optional properties without an answer are left out
 * instead of being empty.
 */
export const workOrders: readonly DemoWorkOrder[] = [
  {
    title: "Left fryer heats slowly",
    template: "Equipment repair",
    place: HARBORSIDE,
    reference: 118,
    daysAgo: 2,
    createdBy: "Daniel Okafor",
    assignedTo: "Marcus Bell",
    dueInDays: 1,
    values: {
      "Which equipment?": ["Left fryer"],
      "Where is it?": "Hot line",
      "What is wrong?": "Takes 25 minutes to 350 °F. The right one takes 12.",
      Priority: "High",
      Status: "Technician called",
    },
    earlierStatus: "Reported",
    posts: [
      ["Daniel Okafor", "Until it is fixed: light the left one first, fries go into the right one."],
      ["Marcus Bell", "Tidewater comes tomorrow between 9 and 11. They bring a thermostat."],
    ],
  },
  {
    title: "Gasket of the salad station is torn",
    template: "Equipment repair",
    place: HARBORSIDE,
    reference: 121,
    daysAgo: 5,
    createdBy: "Lucía Herrera",
    assignedTo: "Daniel Okafor",
    dueInDays: 4,
    values: {
      "Which equipment?": ["Salad station"],
      "Where is it?": "Cold line",
      "What is wrong?": "Torn at the lower left corner. The door closes, but it sweats.",
      Priority: "Normal",
      Status: "Waiting for parts",
    },
    earlierStatus: "Technician called",
    posts: [["Daniel Okafor", "Gasket is ordered, part SP48-G. Wipe the frame dry at closing."]],
  },
  {
    title: "Prep sink drips",
    template: "Building and plumbing",
    place: HARBORSIDE,
    reference: 37,
    daysAgo: 1,
    createdBy: "Priya Raman",
    values: {
      "Where is it?": "Prep kitchen",
      "What is wrong?": "Cold tap, about a cup an hour.",
      Priority: "Low",
      Status: "Reported",
    },
  },
  {
    title: "Fruit flies at the bar",
    template: "Pest sighting",
    place: HARBORSIDE,
    reference: 9,
    daysAgo: 3,
    createdBy: "Hannah Lindqvist",
    assignedTo: "Aiko Tanaka",
    dueInDays: 2,
    values: {
      "What did you see?": ["Fruit flies"],
      "Where is it?": "Bar",
      "Who saw it?": "Hannah Lindqvist",
      Priority: "Normal",
      Status: "Reported",
    },
  },
  {
    title: "Ice machine makes no ice",
    template: "Equipment repair",
    place: HARBORSIDE,
    reference: 112,
    daysAgo: 12,
    createdBy: "Aiko Tanaka",
    assignedTo: "Maria Alvarez",
    closedBy: "Maria Alvarez",
    values: {
      "Which equipment?": ["Ice machine"],
      "Where is it?": "Bar",
      "What is wrong?": "Runs, but the bin stays empty.",
      Priority: "Urgent",
      Status: "Fixed",
      "Repaired by": "Casco Refrigeration",
      "Cost ($)": 312.5,
    },
    earlierStatus: "Technician called",
    posts: [["Maria Alvarez", "Water valve replaced. Filter is due again in March."]],
  },
  {
    title: "Dish machine leaves spots",
    template: "Equipment repair",
    place: OLD_MILL,
    reference: 64,
    daysAgo: 4,
    createdBy: "Tom Becker",
    assignedTo: "Marcus Bell",
    values: {
      "Which equipment?": ["Dish machine"],
      "Where is it?": "Dish room",
      "What is wrong?": "Glasses come out cloudy since the new detergent.",
      Priority: "Normal",
      Status: "Reported",
    },
  },
  {
    title: "Back door does not lock",
    template: "Building and plumbing",
    place: OLD_MILL,
    reference: 22,
    daysAgo: 1,
    createdBy: "Maria Alvarez",
    dueInDays: 0,
    values: {
      "Where is it?": "Outside",
      "What is wrong?": "The bolt does not reach the frame. Use the bar until it is repaired.",
      Priority: "Urgent",
      Status: "Technician called",
    },
    earlierStatus: "Reported",
  },
  {
    title: "Ants in the dry store",
    template: "Pest sighting",
    place: OLD_MILL,
    reference: 5,
    daysAgo: 8,
    createdBy: "Tom Becker",
    assignedTo: "Tom Becker",
    values: {
      "What did you see?": ["Ants"],
      "Where is it?": "Prep kitchen",
      Priority: "High",
      Status: "Fixed",
    },
    earlierStatus: "Reported",
  },
  {
    title: "Combi oven stops in the middle of a program",
    template: "Equipment repair",
    place: LIGHTHOUSE,
    reference: 43,
    daysAgo: 0,
    createdBy: "Priya Raman",
    assignedTo: "Maria Alvarez",
    dueInDays: 1,
    values: {
      "Which equipment?": ["Combi oven"],
      "Where is it?": "Hot line",
      "What is wrong?": "Error 34 after about ten minutes. It starts again when it has cooled down.",
      Priority: "Urgent",
      Status: "Reported",
    },
  },
  {
    title: "Espresso machine loses pressure",
    template: "Equipment repair",
    place: LIGHTHOUSE,
    reference: 39,
    daysAgo: 6,
    createdBy: "Aiko Tanaka",
    assignedTo: "Marcus Bell",
    dueInDays: 5,
    values: {
      "Which equipment?": ["Espresso machine"],
      "Where is it?": "Bar",
      "What is wrong?": "Nine bar in the morning, six at noon.",
      Priority: "High",
      Status: "Waiting for parts",
    },
    earlierStatus: "Technician called",
  },
  {
    title: "Lamp above table 7 flickers",
    template: "Building and plumbing",
    place: LIGHTHOUSE,
    reference: 12,
    daysAgo: 9,
    createdBy: "Hannah Lindqvist",
    values: {
      "Where is it?": "Dining room",
      "What is wrong?": "Only when the heating comes on.",
      Priority: "Low",
      Status: "Technician called",
    },
    earlierStatus: "Reported",
  },
  {
    title: "Glass washer leaks",
    template: "Equipment repair",
    place: STATION,
    reference: 17,
    daysAgo: 7,
    createdBy: "Aiko Tanaka",
    assignedTo: "Daniel Okafor",
    values: {
      "Which equipment?": ["Glass washer"],
      "Where is it?": "Bar",
      "What is wrong?": "A puddle below the door after each run.",
      Priority: "Normal",
      Status: "Fixed",
      "Repaired by": "Beacon Machine Works",
    },
    earlierStatus: "Technician called",
  },
  {
    title: "Restroom tap can't be closed",
    template: "Building and plumbing",
    place: STATION,
    reference: 8,
    daysAgo: 1,
    createdBy: "Marcus Bell",
    dueInDays: 0,
    values: {
      "Where is it?": "Restrooms",
      "What is wrong?": "It runs all the time. The valve below the basin is shut for now.",
      Priority: "Urgent",
      Status: "Waiting for parts",
    },
    earlierStatus: "Reported",
  },
];
