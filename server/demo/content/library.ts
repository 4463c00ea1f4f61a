/*
 * Holds the fixed content of the information library, the outside links, the help articles and the
 * stars. Pages are HTML strings that small builders join while the module loads, so the builders
 * have to stand above the tables that call them. Files instead carry a function, and their content
 * is made when that function is called. Ids of folders and documents are derived from titles and
 * names, and a document's id takes in its folder's. Stars refer to documents by name alone, so a
 * renamed document has to be changed there too.
 */
import { idOf } from "../../../app/core/uuid";
import { writeDocx } from "../documents/docx";
import { films, filmSize } from "../documents/film";
import { writePdf } from "../documents/pdf";
import { readStripChart, stripChartSize } from "../documents/stripChart";
import type { RoleName } from "./people";

/**
 * A document whose whole content is already in the object as HTML. Library pages and the help
 * articles share this shape. It has no tag to tell it from a `DemoFile`, so a reader of a mixed
 * list has to look for `html` or `write`.
 */
export interface DemoDocument {
  /**
   * Serves as more than a caption: in the library it goes into the document's id, and `favorites`
   * uses the same spelling as its key.
   */
  readonly name: string;
  /**
   * A fragment, not a complete page: `page` puts the heading and the parts in it, without head or
   * body.
   */
  readonly html: string;
}

/**
 * A document whose content is made on demand. Keeping a function here instead of the bytes means
 * that loading the library builds no film, picture or PDF.
 */
export interface DemoFile {
  /**
   * Comes without the extension, which has its own field. Whoever offers the file for download has
   * to join the two.
   */
  readonly name: string;
  /**
   * Written without a dot and not normalized: one entry has "PDF" in capitals, so a comparison
   * with "pdf" has to ignore case to find it.
   */
  readonly fileExtension: string;
  /**
   * Gives text for some files and bytes for others; the data sheet, for one, is a plain string.
   * Code that needs the size in bytes must encode a string first, because its `length` counts
   * UTF-16 units.
   */
  readonly write: () => string | Uint8Array;
  /** For pictures and films. */
  readonly size?: { readonly width: number; readonly height: number };
}

/**
 * Pages and files stand together in one list, so a folder can mix them and keeps one order for
 * both.
 */
interface DemoFolder {
  /**
   * Goes into the folder's id and through it into the id of each document inside. A new title
   * therefore changes the input of all those ids, even if the documents stay as they are.
   */
  readonly title: string;
  /** If missing, the folder is for everybody. */
  readonly roles?: readonly RoleName[];
  /**
   * May be empty, as in "Next season". Names must differ within a folder, because the id is made
   * from folder and name and leaves out the extension: the same film as mp4 and as mov needs two
   * names, or both entries would ask for one id.
   */
  readonly documents: readonly (DemoDocument | DemoFile)[];
}

/**
 * The category is part of the input, so two categories can each have a folder of the same title.
 * The first argument keeps folders apart from other kinds of things that get their ids from
 * `idOf`.
 */
export const folderIdOf = (category: string, title: string) => idOf("library folder", category, title);
/**
 * Takes the folder's title, not its id, and works out the id itself. For "Recipes", "Mains" and
 * "Braised short rib" it first gets the id of the folder "Mains" in "Recipes", then passes that id
 * on with the document's name. Equal names in different folders thus give different input.
 */
export const documentIdOf = (category: string, folder: string, name: string) =>
  idOf("document", folderIdOf(category, folder), name);

/**
 * Numbers come from the ordered list, so lines are written without them and can be moved freely.
 * Lines go in as HTML, not as plain text: an ampersand or an angle bracket meant literally has to
 * be written as an entity.
 */
export const steps = (...lines: readonly string[]) =>
  `<ol>${lines.map((line) => `<li>${line}</li>`).join("")}</ol>`;
/**
 * Same as `steps` but with bullets, for lines whose order means nothing. The join with an empty
 * separator matters in both: an array put straight into a template string would get commas between
 * its items.
 */
export const list = (...lines: readonly string[]) =>
  `<ul>${lines.map((line) => `<li>${line}</li>`).join("")}</ul>`;
/**
 * Uses the name twice, as the document's name and as its heading, so the two cannot drift apart.
 * The parts follow in the order given with nothing between or around them, so each has to be a
 * complete block, such as a paragraph, a table or the result of `steps`. Without parts, the page
 * is just its heading.
 */
export const page = (name: string, ...parts: readonly string[]): DemoDocument => ({
  name,
  html: `<h1>${name}</h1>${parts.join("")}`,
});

/**
 * Shared by two PDF files, so order and number of entries matter. "Dishwasher" prints all three,
 * while "Hood inspection" takes `slice(2)`, which today leaves only "What the lights mean". An
 * entry added at the end shows up in both files; one inserted at the front pushes a second entry
 * into the shorter file. Numbers are typed into the lines, because these don't pass through
 * `steps`.
 */
const MANUAL = [
  {
    title: "Dishwasher DW-40",
    lines: [
      "Before the first rack",
      "1. Close the drain and fill the tank.",
      "2. Wait until the display shows 160 °F.",
      "3. Check that both detergent hoses reach the bottom.",
      "",
      "The rinse has 180 °F at least. Below that nothing is sanitized.",
    ],
    link: "https://dishwashers.example/dw-40",
  },
  {
    title: "At the end of the day",
    lines: ["1. Switch it off and drain the tank.", "2. Rinse the filters.", "3. Leave the door open."],
  },
  {
    title: "What the lights mean",
    lines: ["Red, steady: the tank is empty.", "Red, blinking: no detergent.", "Blue: ready."],
  },
];

/**
 * Line breaks and indentation are part of the file's text. Indenting this block to match the code
 * around it would change what people download. The text begins right after the backtick, so that
 * the file has no blank first line.
 */
const DATA_SHEET = `DEGREASER D-7: SAFETY DATA SHEET

1  Hazards
   Causes serious eye irritation. Wear gloves and goggles.

2  First aid
   Eyes: rinse with water for 15 minutes, then see a doctor.
   Skin: wash with plenty of water.

3  Storage
   Below shoulder height, away from food and from acids.
`;

/** The information library: categories with their folders. */
export const library: readonly { readonly name: string; readonly folders: readonly DemoFolder[] }[] = [
  {
    name: "Recipes",
    folders: [
      {
        title: "Soups and sauces",
        documents: [
          page(
            "New England chowder",
            "<p>Makes 3 gallons. Hold at 140 °F or above.</p>",
            list(
              "8 lb chopped clams and their juice",
              "10 lb potatoes, ¾ inch dice",
              "3 lb onions",
              "1 lb bacon",
              "1 gal cream",
              "Thyme, bay leaf, white pepper",
            ),
            steps(
              "Render the bacon and sweat the onions in its fat without color.",
              "Add the clam juice, herbs and potatoes. Simmer until the potatoes are just tender.",
              "Add clams and cream. Bring to 165 °F. Do not boil.",
              "Cool what is left over to 41 °F within six hours.",
            ),
          ),
          page(
            "Roasted tomato soup",
            list(
              "20 lb plum tomatoes",
              "2 lb onions",
              "1 cup garlic cloves",
              "2 qt vegetable stock",
              "Olive oil, basil",
            ),
            steps(
              "Roast tomatoes, onions and garlic at 400 °F for 45 minutes.",
              "Blend with the stock and pass.",
              "Season at the end. It is vegan: no butter.",
            ),
          ),
          page(
            "Brown butter sauce",
            "<p>Allergens: <b>milk</b>.</p>",
            steps(
              "Cook butter until it smells of hazelnuts.",
              "Stop it with lemon juice.",
              "Keep it warm, not hot, for two hours at most.",
            ),
          ),
        ],
      },
      {
        title: "Mains",
        documents: [
          page(
            "Pan-roasted halibut",
            "<p>Allergens: <b>fish, milk</b>.</p>",
            steps(
              "Dry a 6 oz portion well and salt it.",
              "Sear skin side down over high heat for 3 minutes.",
              "Finish in the oven at 400 °F until the middle has 145 °F.",
              "Plate on leeks, spoon the sauce around it.",
            ),
          ),
          page(
            "Braised short rib",
            "<p>Start the day before. Hold at 140 °F or above.</p>",
            steps(
              "Sear on all sides.",
              "Braise covered at 300 °F for 3 ½ hours.",
              "Cool in the liquid, portion cold, reheat to 165 °F.",
            ),
          ),
        ],
      },
    ],
  },
  {
    name: "Food safety",
    folders: [
      {
        title: "Temperatures",
        documents: [
          page(
            "Cooking and holding temperatures",
            "<table><tr><th>What</th><th>At least</th></tr><tr><td>Poultry, stuffed food, leftovers</td><td>165 °F</td></tr><tr><td>Ground meat</td><td>155 °F</td></tr><tr><td>Fish, whole cuts of meat, eggs to order</td><td>145 °F</td></tr><tr><td>Hot holding</td><td>135 °F</td></tr><tr><td>Cold holding, at most</td><td>41 °F</td></tr></table>",
          ),
          page(
            "Cooling hot food",
            "<p>From 135 °F to 70 °F within two hours, then to 41 °F within four more.</p>",
            list(
              "Shallow pans, no deeper than 2 inches",
              "Ice bath, stirred",
              "Blast chiller for stocks and braises",
            ),
            "<p>Not at 70 °F after two hours? Reheat to 165 °F and start again, once.</p>",
          ),
        ],
      },
      {
        title: "Allergens and illness",
        documents: [
          page(
            "Allergen orders",
            steps(
              "Repeat the allergy to the guest and write it on the ticket.",
              "The chef on duty cooks or checks the plate.",
              "Clean board, clean pan, fresh gloves.",
              "Carry the plate alone, with the purple pick.",
            ),
          ),
          page(
            "When to stay at home",
            "<p>Call before your shift and stay at home with:</p>",
            list(
              "vomiting or diarrhea, until 24 hours after the last time",
              "jaundice",
              "a sore throat with fever",
              "an infected cut on the hand that cannot be covered",
            ),
          ),
        ],
      },
    ],
  },
  {
    name: "Equipment",
    folders: [
      {
        title: "How to use and clean it",
        documents: [
          page(
            "Filtering the fryers",
            steps(
              "Switch off and let the oil cool to 150 °F.",
              "Put on apron, gloves and face shield.",
              "Drain through the filter cone, brush the vat, rinse it with hot oil.",
              "Fill up to the line and write the date on the log.",
            ),
          ),
          page(
            "Espresso machine at closing",
            steps(
              "Back-flush each group with a blind basket and cleaner, five times.",
              "Soak baskets and portafilters.",
              "Purge and wipe the steam wands.",
              "Leave the machine on.",
            ),
          ),
        ],
      },
    ],
  },
  {
    name: "Training",
    folders: [
      {
        title: "Films and pictures",
        documents: [
          { name: "Washing hands", fileExtension: "mp4", write: films.mp4, size: filmSize },
          { name: "Washing hands, from a phone", fileExtension: "mov", write: films.mov, size: filmSize },
          {
            name: "Washing hands, the long version",
            fileExtension: "mp4",
            write: films.large,
            size: filmSize,
          },
          { name: "Sanitizer colors", fileExtension: "png", write: readStripChart, size: stripChartSize },
        ],
      },
      {
        title: "Manuals",
        documents: [
          { name: "Dishwasher", fileExtension: "pdf", write: () => writePdf(MANUAL) },
          { name: "Degreaser data sheet", fileExtension: "txt", write: () => DATA_SHEET },
          {
            name: "Welcome letter",
            fileExtension: "docx",
            // The arrow function puts the work off until the file is asked for. Calling
            // `writeDocx` directly here would run it on each load of the module and leave its
            // result where a function is expected.
            write: () => writeDocx(["Welcome to the crew!", "Your first shift begins with a tour at 14:00."]),
          },
          // A name as a scanner gives it.
          { name: "Hood inspection", fileExtension: "PDF", write: () => writePdf(MANUAL.slice(2)) },
        ],
      },
      { title: "Next season", documents: [] },
    ],
  },
  {
    name: "Managers",
    folders: [
      {
        title: "Opening and closing the books",
        roles: ["General manager", "Chef"],
        documents: [
          page(
            "Weekly order",
            list(
              "Produce: Mon, Wed, Fri before 22:00",
              "Fish: daily before 15:00",
              "Dry goods: Tuesday before noon",
            ),
          ),
          page(
            "Who to call",
            "<table><tr><td>Refrigeration</td><td>207 555 0111</td></tr><tr><td>Hoods and fire system</td><td>207 555 0134</td></tr><tr><td>Alarm company</td><td>207 555 0178</td></tr></table>",
          ),
        ],
      },
    ],
  },
];

/** Links to other companies' sites, which this server plays too: see `webPages.ts`. */
export const externalLinks = [
  { name: "Order produce", page: "order-produce", iconName: "cart-outline" },
  { name: "Guest reviews", page: "guest-reviews", iconName: "star-outline" },
  { name: "Pay stubs", page: "pay-stubs", iconName: "currency-usd" },
];

/** Help pages, by language. */
export const supportArticles: readonly {
  /**
   * Written by hand, not derived from the title as library ids are. Titles can be reworded or
   * translated while the id stays the same.
   */
  readonly id: string;
  /**
   * A tag can belong to several articles: "wifi" finds two of them and "printer" six. Only the id
   * picks out a single article.
   */
  readonly tags: readonly string[];
  /**
   * Keys are language codes. Each article has "en", but only the first two have "es", so looking
   * up "es" in the others gives undefined and the reader needs a fallback. The name inside is
   * translated along with the text.
   */
  readonly texts: Readonly<Record<string, DemoDocument>>;
}[] = [
  {
    id: "PRINTER_SETUP",
    tags: ["printer", "setup"],
    texts: {
      en: page(
        "Set up a printer",
        steps(
          "Switch the printer on and load labels.",
          "Open Settings, Printers, Add printer.",
          "Choose how it is connected and follow the steps.",
        ),
      ),
      es: page(
        "Configurar una impresora",
        steps(
          "Encienda la impresora y cargue las etiquetas.",
          "Abra Ajustes, Impresoras, Añadir impresora.",
          "Elija cómo está conectada y siga los pasos.",
        ),
      ),
    },
  },
  {
    id: "PRINTER_TROUBLESHOOTING",
    tags: ["printer", "wifi"],
    texts: {
      en: page(
        "The printer does not print",
        steps("Is it on, and is the lid closed?", "Are there labels in it?", "Is it on the tablet's Wi-Fi?"),
      ),
      es: page(
        "La impresora no imprime",
        steps(
          "¿Está encendida y la tapa cerrada?",
          "¿Tiene etiquetas?",
          "¿Está en la misma red wifi que la tableta?",
        ),
      ),
    },
  },
  {
    id: "PRINTER_SETTINGS_STATUS",
    tags: ["printer"],
    texts: {
      en: page(
        "What the printer wants",
        list(
          "Out of labels: open the lid, put in a new roll with the print side up, close the lid.",
          "Lid open: press it down on both sides until it clicks.",
          "Paused: press the pause button of the printer.",
        ),
      ),
    },
  },
  {
    id: "PRINTER_SETTINGS_CONNECTION",
    tags: ["printer", "wifi"],
    texts: {
      en: page(
        "The printer does not answer",
        steps(
          "Turn it off, wait ten seconds and turn it on.",
          "Is the tablet on the same Wi-Fi as the printer?",
          "Connect it with its USB cable to go on printing meanwhile.",
        ),
      ),
    },
  },
  {
    id: "PRINTER_SETTINGS_LABEL_SIZES",
    tags: ["printer", "label"],
    texts: {
      en: page(
        "Labels come out wrong",
        steps(
          "Measure a label and choose its size.",
          "Run the calibration: the printer feeds some labels and measures them.",
          "Print the alignment test. Is a side of the frame missing, move it under Alignment.",
        ),
      ),
    },
  },
  {
    id: "PRINTER_SETTINGS_PRINTER_TROUBLESHOOTING",
    tags: ["printer"],
    texts: {
      en: page(
        "When nothing else helps",
        steps("Reboot the printer.", "Check for newer firmware.", "Send the printer report to support."),
      ),
    },
  },
  {
    id: "DEVICE_RECOMMENDATIONS",
    tags: ["device"],
    texts: {
      en: page("Which tablet to buy", "<p>Any tablet with Android 12 or iPadOS 17 and 4 GB of memory.</p>"),
    },
  },
  {
    id: "REPLACE_LORA_SENSOR_BATTERY",
    tags: ["sensor", "battery"],
    texts: {
      en: page(
        "Change a sensor's battery",
        steps(
          "Open the back with a coin.",
          "Put in a new battery, plus side up.",
          "Wait for the green light.",
        ),
      ),
    },
  },
];

/** Documents with the people who have starred them. */
export const favorites: Readonly<Record<string, readonly string[]>> = {
  "Cooking and holding temperatures": ["Daniel Okafor", "Tom Becker", "Lucía Herrera"],
  "New England chowder": ["Priya Raman"],
  "Allergen orders": ["Maria Alvarez", "Hannah Lindqvist"],
};
