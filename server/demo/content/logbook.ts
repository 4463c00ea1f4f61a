/** "@[Name]" in a text mentions somebody. Times are local. */
export interface DemoComment {
  /**
   * Hours and minutes on the 24-hour clock, with a leading zero, so that sorting as strings also
   * sorts by time. The day isn't here: it follows from the note's position in `logbook`. A comment
   * has no day of its own either, and those below are all later than their note on the same day.
   */
  readonly time: string;
  /**
   * A full name that has to match one in `people` exactly. The type is a plain string, so the
   * compiler does not notice a name that nobody has.
   */
  readonly by: string;
  /**
   * Plain text, unlike the HTML of the library. Mentions spell out the full name inside the string
   * instead of using the constants below, so a changed name has to be changed here as well.
   */
  readonly text: string;
  /**
   * Stands on whichever entry changed the state. Monday's note about the produce is "flagged" at
   * 06:50, and its comment of 10:35 carries "resolved"; the note itself keeps its flag. A comment
   * can also resolve a note that was never flagged, as on Tuesday evening.
   */
  readonly flag?: "flagged" | "resolved";
}

/**
 * A note is a comment with extras, so both can be handled alike as far as author, time and text
 * go. Answers are plain `DemoComment`s and cannot have answers themselves, which keeps threads one
 * level deep.
 */
export interface DemoNote extends DemoComment {
  /**
   * Left out where nobody has answered, so a reader has to expect undefined, not an empty list.
   */
  readonly comments?: readonly DemoComment[];
  /**
   * Full names again. The author is not listed among the readers of their own note, and the field
   * is missing where nobody else has read it.
   */
  readonly readBy?: readonly string[];
  /** Hangs the note on the last answer to this item. */
  readonly on?: { readonly checklist: string; readonly item: string };
}

/**
 * These constants must equal the names in `people` letter for letter. A slip in a constant's name
 * stops compilation, while a slip in a repeated string would go unnoticed.
 */
const MARIA = "Maria Alvarez";
const DANIEL = "Daniel Okafor";
const PRIYA = "Priya Raman";
const TOM = "Tom Becker";
/**
 * The accent is part of the name: a comparison with the unaccented spelling fails.
 */
const LUCIA = "Lucía Herrera";
const HANNAH = "Hannah Lindqvist";
const MARCUS = "Marcus Bell";

/** What is written on each day of an ordinary week, Sunday first. */
export const logbook: readonly (readonly DemoNote[])[] = [
  [
    {
      time: "07:20",
      by: DANIEL,
      text: "Brunch: 84 covers booked, two tables of ten at 11:30. Eggs are in, second case is on the bottom shelf of the walk-in.",
      readBy: [MARIA, PRIYA],
    },
    {
      time: "15:40",
      by: MARIA,
      text: "Good brunch. We ran out of hollandaise at 13:15, so next Sunday we start with a double batch. @[Daniel Okafor] please change the prep list.",
      comments: [{ time: "16:05", by: DANIEL, text: "Done. Six quarts from now on." }],
      readBy: [DANIEL],
    },
  ],
  [
    {
      time: "06:50",
      by: DANIEL,
      text: "Produce came short: 2 cases of romaine and the thyme are missing. They bring the rest before 11.",
      flag: "flagged",
      comments: [{ time: "10:35", by: PRIYA, text: "All here now, checked and put away.", flag: "resolved" }],
      readBy: [MARIA],
    },
    {
      time: "08:20",
      by: TOM,
      text: "The drawer was too full to close. I moved one tray to the walk-in.",
      on: { checklist: "Cooler and freezer temperatures", item: "Fish drawer" },
      readBy: [DANIEL],
    },
    {
      time: "14:10",
      by: MARIA,
      text: "Staff meal moves to 15:30 this week, because the hood is cleaned on Wednesday.",
      readBy: [DANIEL, HANNAH],
    },
  ],
  [
    {
      time: "08:05",
      by: PRIYA,
      text: "The slicer's guard sits loose. I have put a tag on it, nobody uses it until it is fixed.",
      flag: "flagged",
      readBy: [DANIEL, MARIA],
      comments: [{ time: "08:30", by: DANIEL, text: "Called service, they come tomorrow morning." }],
    },
    {
      time: "21:50",
      by: HANNAH,
      text: "Guest at table 12 reacted to sesame in the dressing. Mild, she is fine and left happy. The menu does not name sesame.",
      comments: [
        {
          time: "22:10",
          by: MARIA,
          text: "Thank you for staying calm. I correct the menu tonight.",
          flag: "resolved",
        },
      ],
      readBy: [MARIA, DANIEL],
    },
  ],
  [
    {
      time: "07:15",
      by: DANIEL,
      text: "Hood cleaning from 14:00 to 16:00. No frying and no grill in that time. Cold stations as always.",
      readBy: [MARIA, HANNAH],
    },
    {
      time: "11:20",
      by: TOM,
      text: "Door was open during the delivery. It is at 39 °F again.",
      on: { checklist: "Cooler and freezer temperatures", item: "Walk-in cooler" },
      readBy: [DANIEL],
    },
    {
      time: "16:20",
      by: MARIA,
      text: "Hood is done, report is in the office. Next cleaning in three months.",
      readBy: [DANIEL],
    },
  ],
  [
    {
      time: "07:40",
      by: DANIEL,
      text: "New halibut supplier starts today. Please look at the gills and take the temperature of every box before signing.",
      readBy: [MARIA, PRIYA],
    },
    {
      time: "13:30",
      by: MARIA,
      text: "Health inspector came by: 98 points. One point for the cracked cutting board, one for a missing date on the aioli. Well done, everybody.",
      comments: [{ time: "13:45", by: DANIEL, text: "Board is in the bin. Aioli is dated." }],
      readBy: [DANIEL, HANNAH],
    },
  ],
  [
    {
      time: "09:10",
      by: MARIA,
      text: "126 covers tonight, and a party of 18 on the terrace at 19:00. Marcus helps in the kitchen from 17:00.",
      readBy: [DANIEL, HANNAH, MARCUS],
    },
    {
      time: "14:05",
      by: LUCIA,
      text: "Lid was left open over lunch. It closes by itself now.",
      on: { checklist: "Cooler and freezer temperatures", item: "Salad station" },
    },
    {
      time: "17:25",
      by: LUCIA,
      text: "Left fryer heats slowly, 12 minutes to 350 °F. I use the right one for the fish.",
      flag: "flagged",
      readBy: [DANIEL],
    },
    {
      time: "23:35",
      by: DANIEL,
      text: "86'd tonight: short rib, lemon tart. Short rib is back tomorrow after 16:00.",
      readBy: [MARIA],
    },
  ],
  [
    {
      time: "08:00",
      by: DANIEL,
      text: "Fryer thermostat is replaced. 350 °F in 6 minutes again.",
      readBy: [MARIA, LUCIA],
    },
    {
      time: "12:15",
      by: HANNAH,
      text: "Two high chairs are broken. I have put them in the basement and ordered new ones.",
      readBy: [MARIA],
    },
    {
      time: "23:50",
      by: MARIA,
      text: "Best Saturday this month. Keys are with @[Daniel Okafor] tomorrow morning.",
      readBy: [DANIEL],
    },
  ],
];
