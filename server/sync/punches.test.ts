/*
 * Two simulated tablets send punches and breaks to one running server, and each case then reads
 * from the server's database which hours are left. Every entry is awaited before the next goes
 * out, so the order in a case is the order in which the server hears of things. Some cases also
 * change rows straight in the database between two entries, as an office correction would. Server
 * and database are shared by all tests and not emptied in between, so row ids carry the person's
 * id, and that id is the title of the case in the table-driven tests.
 */
import { expect, test } from "vitest";
import { ClockPunch, ShiftActivity } from "../../app/database/entities";
import { connectDevice } from "../../app/testing/connectDevice.node";
import { startLocalServer } from "../../app/testing/localServer.node";
import { removeRecord } from "../data/records";
import { type Row, type SyncedTable, tableOf } from "../data/tables";

/**
 * Started once, before any test is defined. What one test leaves behind is still there for the
 * next, so a new test needs a person id of its own.
 */
const server = await startLocalServer({});
/**
 * A tablet's ignorance lies in the rows that a case lets it send, not in the connection. If the
 * door has ended lunch at 12.5 and the kitchen then sends the same lunch with 17, the kitchen is
 * the one that had not heard.
 */
const tablets = {
  door: await connectDevice(server.address),
  kitchen: await connectDevice(server.address),
};
/**
 * Taken from the keys above, so a case that names a tablet which isn't connected fails to compile.
 */
type Tablet = keyof typeof tablets;

/**
 * In seconds, so 9.5 becomes 1_700_034_200. Hours count on beyond 24 for later days: 33 is hour 9
 * of the next day, 41 its hour 17, and 57 is hour 9 of the day after.
 */
const HOUR = 3600;
/** An hour of a working day in unix time. Hours keep the cases readable. */
const at = (hour: number | null) => hour && 1_700_000_000 + hour * HOUR;
/**
 * The way back from `at`. An open end stays null on both ways. The cases keep to quarter hours,
 * which are 900 whole seconds and exact as binary fractions, so results can be compared without
 * rounding.
 */
const hoursOf = (time: unknown) => time && (Number(time) - 1_700_000_000) / HOUR;

/** A punch as one tablet has it. */
type Punch = readonly [tablet: Tablet, name: string, clockIn: number, clockOut: number | null];

/** Each tablet sends its punches without having heard of the other's. Last come the punches that count then. */
const cases: readonly (readonly [string, readonly Punch[], readonly (readonly [number, number | null])[]])[] =
  [
    [
      "who comes in at two tablets is there once",
      [
        ["door", "a", 9, null],
        ["kitchen", "b", 9.5, null],
      ],
      [[9, null]],
    ],
    [
      "who then goes has gone, wherever that was",
      [
        ["kitchen", "b", 9.5, 17],
        ["door", "a", 9, null],
      ],
      [[9, 17]],
    ],
    [
      "who has gone before they come to the other tablet comes twice, also when that is heard last",
      [
        ["door", "a", 9, null],
        ["kitchen", "b", 12, null],
        ["door", "a", 9, 11],
      ],
      [
        [9, 11],
        [12, null],
      ],
    ],
    [
      "a break at home at one tablet is none of the hours at the other",
      [
        ["door", "a", 9, 12],
        ["door", "c", 13, null],
        ["kitchen", "b", 9.5, 17],
      ],
      [
        [9, 12],
        [13, 17],
      ],
    ],
    [
      "what was forgotten yesterday is no part of today",
      [
        ["door", "a", 9, null],
        ["kitchen", "b", 33, 41],
      ],
      [
        [9, null],
        [33, 41],
      ],
    ],
    [
      "who forgot to go in the evening has not worked through the night, though the next morning came soon",
      [
        ["door", "a", 15, null],
        ["kitchen", "b", 30, 38],
      ],
      [
        [15, null],
        [30, 38],
      ],
    ],
    [
      "who says two days later that they go ends what they forgot, and not the day between",
      [
        ["door", "a", 9, null],
        ["kitchen", "b", 33, 41],
        ["door", "a", 9, 57],
      ],
      [
        [9, 57],
        [33, 41],
      ],
    ],
    [
      "who goes has gone, also at a tablet that knows only what they forgot",
      [
        ["door", "a", 9, null],
        ["kitchen", "b", 33, null],
        ["door", "a", 9, 41],
      ],
      [
        [9, 41],
        [33, 41],
      ],
    ],
    [
      "who has said when they went has not stayed for days, whatever another tablet believes",
      [
        ["door", "a", 9, null],
        ["kitchen", "a", 9, 17],
        ["door", "a", 9, 57],
      ],
      [[9, 17]],
    ],
  ];

// The title doubles as the person's id. Two cases with the same title would write to the same
// person's hours and spoil each other's result.
test.each(cases)("%s", async (personId, punches, expected) => {
  for (const [tablet, name, clockIn, clockOut] of punches) {
    // The name decides whether tablets mean the same row. "a" at both tablets is one row with two
    // opinions about its end, while "a" and "b" are two rows that may tell of the same stay.
    const id = `${name} ${personId}`;
    // The whole row goes out each time, also when just the end is new. Every punch names itself as
    // its parent and is sent as active, so one that no longer counts was set aside by the server.
    const row: Row = { id, parentId: id, personId, clockIn: at(clockIn), clockOut: at(clockOut), active: 1 };
    // Without waiting, the rows could arrive in another order, and several cases differ in nothing
    // but who is heard last.
    await tablets[tablet].syncUp("ClockPunch", row);
  }
  // Sorting by the first column, the clock-in, makes the result independent of the order of
  // arrival. Expected punches must therefore be listed by their start.
  const counted = server
    .database()
    .query("SELECT clockIn, clockOut FROM ClockPunch WHERE personId = ? AND active = 1 ORDER BY 1", personId);
  // Compared in hours, so that a failure shows 9.5 and 17 instead of unix times.
  expect(counted.map(({ clockIn, clockOut }) => [hoursOf(clockIn), hoursOf(clockOut)])).toEqual(expected);
});

/** A punch, or a break in the punch that is named. Whoever enters its end by hand says why. */
type Entry = readonly [
  tablet: Tablet,
  name: string,
  start: number,
  end: number | null,
  punch?: string,
  reason?: string,
];

/**
 * The expected breaks name the row that has to survive, and not just its hours. In the first case
 * "lunch" from 12 to 12.5 stands and "lunch again" from 12.25 to 12.75 must be gone, not the other
 * way round.
 */
const breaks: readonly (readonly [
  string,
  readonly Entry[],
  readonly (readonly [string, number, number | null])[],
])[] = [
  [
    "breaks belong to the punch that counts, and one that two tablets know is taken once",
    [
      ["door", "first", 9, null],
      ["door", "lunch", 12, 12.5, "first"],
      ["kitchen", "second", 9.5, null],
      ["kitchen", "lunch again", 12.25, 12.75, "second"],
      ["kitchen", "tea", 15, 15.25, "second"],
    ],
    [
      ["lunch", 12, 12.5],
      ["tea", 15, 15.25],
    ],
  ],
  [
    "whoever goes home from a break has no more of it, also where a tablet hasn't heard that they went",
    [
      ["door", "morning", 9, 12.5],
      ["kitchen", "lunch", 12, null, "morning"],
      ["kitchen", "lunch", 12, 15, "morning"],
    ],
    [["lunch", 12, 12.5]],
  ],
  [
    "a tablet that takes an earlier break for still running ends the one that runs",
    [
      ["door", "morning", 9, 12.5],
      ["door", "lunch", 12, null, "morning"],
      ["door", "evening", 16, null],
      ["door", "tea", 17, null, "evening"],
      ["kitchen", "lunch", 12, 17.5, "morning"],
    ],
    [
      ["lunch", 12, 12.5],
      ["tea", 17, 17.5],
    ],
  ],
  [
    "a break counts when the punch around it is heard of at last",
    [
      ["door", "morning", 9, 12],
      ["kitchen", "tea", 15, null, "morning"],
      ["door", "evening", 14, null],
    ],
    [["tea", 15, null]],
  ],
  [
    "whoever is still clocked in from days ago ends the break of then, and can begin another",
    [
      ["door", "monday", 9, null],
      ["door", "lunch", 12, null, "monday"],
      ["kitchen", "tuesday", 33, 41],
      ["door", "lunch", 12, 57, "monday"],
      ["door", "tea", 58, null, "monday"],
    ],
    [
      ["lunch", 12, 57],
      ["tea", 58, null],
    ],
  ],
  [
    "whoever has ended a break is at work, though another tablet still shows the break in the evening",
    [
      ["door", "day", 9, null],
      ["kitchen", "lunch", 12, null, "day"],
      ["door", "lunch", 12, 12.5, "day"],
      ["kitchen", "lunch", 12, 17, "day"],
      ["kitchen", "day", 9, 17],
    ],
    [["lunch", 12, 12.5]],
  ],
  [
    "a tablet that still shows an earlier break of the day ends the one that runs, once",
    [
      ["door", "day", 9, null],
      ["door", "lunch", 12, 12.5, "day"],
      ["kitchen", "lunch", 12, 15.25, "day"],
      ["door", "tea", 15, 17, "day"],
      ["door", "day", 9, 17],
    ],
    [
      ["lunch", 12, 12.5],
      ["tea", 15, 15.25],
    ],
  ],
  [
    "an end before the start, as a slow clock says, gives way to a later one until another break begins",
    [
      ["door", "day", 9, null],
      ["door", "lunch", 12, 11.75, "day"],
      ["kitchen", "lunch", 12, 12.5, "day"],
      ["door", "tea", 15, 14.75, "day"],
      ["door", "coffee", 16, null, "day"],
      ["kitchen", "tea", 15, 16.25, "day"],
    ],
    [
      ["lunch", 12, 12.5],
      ["tea", 15, 15],
      ["coffee", 16, 16.25],
    ],
  ],
  [
    "whoever clocks in after lunch is back, also at a tablet that knows neither of the lunch nor of the morning",
    [
      ["door", "morning", 9, null],
      ["door", "lunch", 12, null, "morning"],
      ["kitchen", "afternoon", 12.5, null],
      ["kitchen", "tea", 14, 14.25, "afternoon"],
      ["door", "lunch", 12, 15, "morning"],
      ["kitchen", "afternoon", 12.5, 17],
    ],
    [
      ["lunch", 12, 12.5],
      ["tea", 14, 14.25],
    ],
  ],
  [
    "an end that was entered by hand stays, also when the person clocked in before it, and on later days",
    [
      ["door", "morning", 9, null],
      ["door", "lunch", 12, null, "morning"],
      ["kitchen", "afternoon", 12.5, null],
      ["door", "lunch", 12, 12.75, "morning", "Forgot it"],
      ["kitchen", "afternoon", 12.5, 17],
      ["kitchen", "tuesday", 33, 41],
    ],
    [["lunch", 12, 12.75]],
  ],
];

/** The same, also with everything from one tablet before anything from the other. */
const inAnyOrder = breaks.flatMap(([name, entries, expected]) => [
  [name, entries, expected] as const,
  ...(["door", "kitchen"] as const).map((first) => {
    // Ranks by tablet alone. Sorting is stable, so each tablet's own entries keep their order, and
    // a tablet never sends the end of a break before its beginning.
    const rank = ([tablet]: Entry) => (tablet === first ? 0 : 1);
    // Makes a new array, as the same entries serve for the written order and for both sorted ones.
    // With the kitchen first, the first case runs as second, lunch again, tea, first, lunch.
    const sorted = entries.toSorted((one, other) => rank(one) - rank(other));
    // The addition keeps the titles apart, and with them the person ids. Otherwise the three runs
    // of a case would meet in the same rows.
    return [`${name} (${first} first)`, sorted, expected] as const;
  }),
]);

/**
 * Sends one entry as a tablet would. An entry whose name was used before for this person and table
 * goes to the same row again, which is how a case ends something that it has begun.
 */
const enter = async (personId: string, [tablet, name, start, end, punch, reason]: Entry) => {
  const id = `${name} ${personId}`;
  // Naming a punch is what makes an entry a break. The punch's id is built here in the same way as
  // its own row builds it, so a break can be sent before the punch that it belongs to, as happens
  // when one tablet's entries all come first.
  const [table, row]: readonly [string, Row] =
    punch === undefined
      ? ["ClockPunch", { parentId: id, personId, clockIn: at(start), clockOut: at(end) }]
      : [
          "ShiftActivity",
          {
            clockPunchId: `${punch} ${personId}`,
            startTime: at(start),
            endTime: at(end),
            manualEndNote: reason ?? null,
          },
        ];
  // A row counts as made when it starts and as last changed when it ends, or at its start while it
  // is open. For lunch from 12 to 11.75 the change thus lies before the making, just as a slow
  // clock would write it.
  const entered = { createTime: at(start), updateTime: at(end ?? start) };
  await tablets[tablet].syncUp(table, { id, active: 1, ...entered, ...row });
};

test.each(inAnyOrder)("%s", async (personId, entries, expected) => {
  // One after the other, since the order of arrival is what the variants of a case differ in.
  for (const entry of entries) await enter(personId, entry);
  // The join does not ask whether the punch is active. A break that still counts although its
  // punch no longer does would show up here and fail the case.
  const counted = server.database().query(
    `SELECT break.id, startTime, endTime FROM ShiftActivity break
      JOIN ClockPunch punch ON punch.id = clockPunchId AND personId = ? WHERE break.active = 1 ORDER BY startTime`,
    personId,
  );
  // Leads from row ids back to the short names in the expected lists. A name that occurs in
  // several entries gives the same pair each time, and the punches in it do no harm.
  const names = new Map(entries.map(([, name]) => [`${name} ${personId}`, name]));
  expect(
    counted.map(({ id, startTime, endTime }) => [
      names.get(String(id)),
      hoursOf(startTime),
      hoursOf(endTime),
    ]),
  ).toEqual(expected);
});

const PUNCH = tableOf(ClockPunch);
const BREAK = tableOf(ShiftActivity);

/** Changes a row at the server, as the office does. */
const correct = (table: SyncedTable, id: string, changes: Row) => {
  const database = server.database();
  // A name that the case has not entered finds no row, and the correction is then silently left
  // out. Names here must match those of the entries.
  const row = database.find(table, { id });
  // Goes straight to the database with a new change from its clock, and not through a tablet's
  // `syncUp`.
  if (row) database.update(table, row, changes, database.clock.change());
};

/**
 * The correction below applies to "day" and "lunch", so each list of entries must contain both.
 */
const oneTablet: readonly Entry[] = [
  ["door", "day", 9, 20],
  ["door", "lunch", 12, 13, "day"],
];
/**
 * The same day told twice. The second rows end later, at 20 and 13.5, and those ends must not come
 * back once the office has corrected the first ones.
 */
const twoTablets: readonly Entry[] = [
  ["door", "day", 9, 17],
  ["kitchen", "day again", 9.5, 20],
  ["door", "lunch", 12, 13, "day"],
  ["kitchen", "lunch again", 12.25, 13.5, "day again"],
];

/** The punches and breaks that count. */
const readHours = (personId: string) =>
  server
    .database()
    .query(
      `SELECT clockIn AS start, clockOut AS end FROM ClockPunch WHERE personId = ?1 AND active = 1
        UNION ALL SELECT startTime, endTime FROM ShiftActivity break JOIN ClockPunch punch ON punch.id = clockPunchId
          AND personId = ?1 AND punch.active = 1 WHERE break.active = 1 ORDER BY start`,
      personId,
    )
    .map(({ start, end }) => [hoursOf(start), hoursOf(end)]);

// After the title and the entries come the corrected work and the corrected lunch. They are
// shorter or longer than what was entered, at one end or at both, so that neither the earlier nor
// the later time can win by chance.
test.each([
  ["shorter hours, of one tablet", oneTablet, [9, 17], [12, 12.5]],
  ["shorter hours, of two tablets", twoTablets, [9, 17], [12, 12.5]],
  ["hours that are shorter at both ends", twoTablets, [10, 17], [12.5, 12.75]],
  ["longer hours, of one tablet", oneTablet, [8, 20.5], [11.5, 14]],
  ["longer hours, of two tablets", twoTablets, [8, 20.5], [11.5, 14]],
] as const)(
  "what the office has corrected stays when the person comes again: %s",
  async (personId, entries, work, lunch) => {
    for (const entry of entries) await enter(personId, entry);
    correct(PUNCH, `day ${personId}`, { clockIn: at(work[0]), clockOut: at(work[1]) });
    correct(BREAK, `lunch ${personId}`, { startTime: at(lunch[0]), endTime: at(lunch[1]) });
    // Half an hour after the corrected end: 17.5 after 17, and 21 after 20.5. With 17 this lies
    // before the 20 that was entered at first, so the new punch begins within hours that the
    // office has taken away.
    const evening = work[1] + 0.5;
    await enter(personId, ["kitchen", "evening", evening, 22]);
    // The person comes a second time, at the other tablet and after the evening has ended at 22,
    // so the correction has to outlast more than one new punch.
    await enter(personId, ["door", "night", 23, null]);
    // Sorted by start, lunch falls between the work that surrounds it and the evening.
    expect(readHours(personId)).toEqual([work, lunch, [evening, 22], [23, null]]);
  },
);

/**
 * Shared by several cases. It is only a description, and the ids are built from the person when it
 * is entered, so the cases don't share rows.
 */
const day: Entry = ["door", "day", 9, null];
const lunch: Entry = ["door", "lunch", 12, 13, "day"];

/** What happens at the server to the punch or break that is named. */
type Step = (personId: string) => void;
/**
 * Waits for the person's id, which is the title of the case and becomes known when the test runs.
 * Until then nothing is changed in the database.
 */
const corrects =
  (table: SyncedTable, name: string, changes: Row): Step =>
  (personId) =>
    correct(table, `${name} ${personId}`, changes);
/** Older servers kept no such records, and the demo writes none. */
const forgets =
  (name: string): Step =>
  (personId) =>
    removeRecord(server.database(), "SettledPunch", `${name} ${personId}`);

// A case is a history in which entries from tablets and steps at the server may alternate. Moving
// a step changes its meaning: a correction before an entry is one that the tablet had not heard
// of.
test.each<
  readonly [string, readonly (Entry | Step)[], readonly (readonly [start: number, end: number | null])[]]
>([
  [
    "whoever has clocked out by mistake does so again once the office has reopened their work",
    [["door", "day", 9, 20], corrects(PUNCH, "day", { clockOut: null }), ["kitchen", "day", 9, 17]],
    [[9, 17]],
  ],
  [
    "whoever has ended a break by mistake does so again once the office has reopened it",
    [
      ["door", "day", 9, 17],
      ["door", "lunch", 12, 12.25, "day"],
      corrects(BREAK, "lunch", { endTime: null }),
      ["door", "lunch", 12, 12.5, "day"],
    ],
    [
      [9, 17],
      [12, 12.5],
    ],
  ],
  [
    "a break that the office has shortened stays so, though a tablet without news ends it later",
    [day, lunch, corrects(BREAK, "lunch", { endTime: at(12.5) }), ["kitchen", "lunch", 12, 14, "day"]],
    [
      [9, null],
      [12, 12.5],
    ],
  ],
  [
    "whoever the office has clocked out went when they said so, as a tablet without a network sends later",
    [
      day,
      corrects(PUNCH, "day", { clockOut: at(18) }),
      ["door", "tomorrow", 33, null],
      ["kitchen", "day", 9, 17],
    ],
    [
      [9, 17],
      [33, null],
    ],
  ],
  [
    "so did whoever the demo has clocked in and out, of which there is no record",
    [day, forgets("day"), corrects(PUNCH, "day", { clockOut: at(18) }), ["kitchen", "day", 9, 17]],
    [[9, 17]],
  ],
  [
    "a day that the office has deleted stays so when the person comes again",
    [...twoTablets, corrects(PUNCH, "day", { active: 0 }), ["kitchen", "evening", 19, null]],
    [[19, null]],
  ],
  [
    "an evening that the office has deleted leaves no break in the work before it",
    [
      ["door", "day", 9, 17],
      ["door", "evening", 18, 22],
      ["kitchen", "evening again", 18.25, 22],
      ["kitchen", "tea", 19, 19.5, "evening again"],
      corrects(PUNCH, "evening", { active: 0 }),
      ["kitchen", "night", 23, null],
    ],
    [
      [9, 17],
      [23, null],
    ],
  ],
  [
    "whoever has gone home from the afternoon where the morning still showed did so, though the office corrects the morning",
    [
      ["door", "day", 9, 12],
      ["door", "afternoon", 13, null],
      ["kitchen", "day", 9, 17],
      corrects(PUNCH, "day", { clockIn: at(8.75) }),
      ["door", "tomorrow", 33, null],
    ],
    [
      [8.75, 12],
      [13, 17],
      [33, null],
    ],
  ],
  [
    "so they did though the office deletes the morning",
    [
      ["door", "day", 9, 12],
      ["door", "afternoon", 13, null],
      ["kitchen", "day", 9, 17],
      corrects(PUNCH, "day", { active: 0 }),
      ["door", "tomorrow", 33, null],
    ],
    [
      [13, 17],
      [33, null],
    ],
  ],
  [
    "a tea that was ended where the lunch still showed is over, though the office corrects the lunch",
    [
      day,
      lunch,
      ["door", "tea", 15, null, "day"],
      ["kitchen", "lunch", 12, 15.25, "day"],
      corrects(BREAK, "lunch", { endTime: at(12.5) }),
      ["door", "day", 9, 17],
    ],
    [
      [9, 17],
      [12, 12.5],
      [15, 15.25],
    ],
  ],
  [
    "a lunch that ended with a clock-in at a tablet without news is over, though the office corrects when the day began",
    [
      day,
      ["door", "lunch", 12, null, "day"],
      ["kitchen", "day again", 12.5, null],
      corrects(PUNCH, "day", { clockIn: at(8.75) }),
      ["door", "day", 8.75, 17],
    ],
    [
      [8.75, 17],
      [12, 12.5],
    ],
  ],
  [
    "whoever was clocked in and out at two tablets is at work again once the office has reopened it, from when it says",
    [
      ["door", "day", 9, 12],
      ["kitchen", "day again", 9.5, 12.25],
      corrects(PUNCH, "day", { clockIn: at(9.75), clockOut: null }),
      ["door", "lunch", 13, 13.5, "day"],
    ],
    [
      [9.75, null],
      [13, 13.5],
    ],
  ],
  [
    "a lunch at a second tablet counts, though the office has corrected the day before it was heard of",
    [
      day,
      ["kitchen", "day again", 9.25, null],
      ["door", "day", 9, 17.5],
      corrects(PUNCH, "day", { clockOut: at(17) }),
      ["door", "tomorrow", 33, null],
      ["kitchen", "lunch", 12, 12.5, "day again"],
    ],
    [
      [9, 17],
      [12, 12.5],
      [33, null],
    ],
  ],
  [
    "hours at a tablet without news stay when the office corrects those before, of which the end is heard last",
    [
      day,
      ["kitchen", "afternoon", 12, 15],
      corrects(PUNCH, "day", { clockIn: at(8.75) }),
      ["door", "day", 8.75, 11],
    ],
    [
      [8.75, 11],
      [12, 15],
    ],
  ],
  [
    "a break that an older server has ended is over",
    [
      day,
      ["door", "lunch", 12, null, "day"],
      corrects(BREAK, "lunch", { endTime: at(13) }),
      forgets("lunch"),
      ["door", "day", 9, 17],
    ],
    [
      [9, 17],
      [12, 13],
    ],
  ],
  [
    "a break that an older server has ended stays so, though a tablet without news ends it later",
    [day, lunch, forgets("lunch"), ["kitchen", "lunch", 12, 16.5, "day"]],
    [
      [9, null],
      [12, 13],
    ],
  ],
])("%s", async (personId, steps, expected) => {
  for (const step of steps) {
    // Entries are arrays, so a function can only be a step at the server. Steps are finished when
    // they return, while an entry has to be awaited.
    if (typeof step === "function") step(personId);
    else await enter(personId, step);
  }
  // Punches and breaks come in one list by start, and breaks of punches that no longer count are
  // left out. Nothing but the start orders them, so a case should not let a break begin together
  // with a punch.
  expect(readHours(personId)).toEqual(expected);
});

test("a lunch goes on while a manager enters when the person came the day before", async () => {
  const work = { personId: "eater", active: 1 };
  // Begins at hour 9 of the second day and is still open, so the lunch below is a running break in
  // running work.
  const today = { ...work, id: "today", parentId: "today", clockIn: at(33), clockOut: null };
  const lunch = { id: "today's lunch", clockPunchId: "today", startTime: at(36), endTime: null, active: 1 };
  // Lies wholly on the day before, from 9 to 17, though it is the last to be sent.
  const forgotten = { ...work, id: "forgotten", parentId: "forgotten", clockIn: at(9), clockOut: at(17) };
  await tablets.door.syncUp("ClockPunch", today);
  await tablets.door.syncUp("ShiftActivity", lunch);
  // Made at 36.25, a quarter of an hour into the lunch. Elsewhere a clock-in during a break ends
  // it, so the server must go by when the person came, at 9, and not by when the row was made or
  // arrived.
  await tablets.kitchen.syncUp("ClockPunch", {
    ...forgotten,
    manualInNote: "Forgot it",
    createTime: at(36.25),
  });
  // Expecting one row with an open end also proves that the lunch has arrived at all.
  expect(server.database().query("SELECT endTime FROM ShiftActivity WHERE id = ?", lunch.id)).toEqual([
    { endTime: null },
  ]);
});

test("a tablet that repeats what it has heard from the server takes back nothing that was entered at it", async () => {
  const personId = "waiter";
  const read = (id: string) =>
    server.database().query("SELECT clockOut, syncedTime FROM ClockPunch WHERE id = ?", id)[0];
  // Unlike `enter`, this can pass on the `syncedTime` that the server gave a row. Left out, it
  // stands for a tablet that has received nothing for it.
  const send = (tablet: Tablet, id: string, clockIn: number, clockOut: number | null, syncedTime?: unknown) =>
    tablets[tablet].syncUp("ClockPunch", {
      id,
      parentId: id,
      personId,
      active: 1,
      syncedTime,
      clockIn: at(clockIn),
      clockOut: at(clockOut),
    });
  await send("door", "lunchtime", 9, 12);
  await send("door", "dinner", 13, null);
  // Lunchtime already ended at 12 and dinner has begun at 13, of which the kitchen knows nothing.
  // Its 17 therefore has to end dinner, as the next line checks.
  await send("kitchen", "lunchtime", 9, 17);
  expect(hoursOf(read("dinner")?.clockOut)).toBe(17);
  // The kitchen has lost the answer to that, and sends once more what it has received meanwhile.
  await send("kitchen", "lunchtime", 9, 12, read("lunchtime")?.syncedTime);
  // For the kitchen's row the end went from 17 back to 12, but that 12 is the server's own value
  // coming back. It must not be read as taking back the 17, which would open dinner again.
  expect(hoursOf(read("dinner")?.clockOut)).toBe(17);
});

test("whoever is deleted at one tablet is clocked out, also when another had clocked them in unheard", async () => {
  const personId = "leaver";
  const open = { personId, clockOut: null, active: 1 };
  // The real time is needed, as the person is deleted while the test runs. One punch starts 15
  // minutes before that and the other 15 minutes after, whereas hours from `at` would lie long
  // before.
  const now = Math.floor(Date.now() / 1000);
  // Counts open ends whether or not the punch is active, so a punch that was merely hidden without
  // an end would still be found.
  const countOpen = () =>
    server.database().query("SELECT 1 FROM ClockPunch WHERE personId = ? AND clockOut IS NULL", personId)
      .length;
  await tablets.kitchen.syncUp("Person", { id: personId, firstName: "Lee", active: 1 });
  await tablets.kitchen.syncUp("ClockPunch", { ...open, id: "heard", parentId: "heard", clockIn: now - 900 });
  // Shows that the punch was open at first. Without this, the zero after the deletion would prove
  // nothing.
  expect(countOpen()).toBe(1);
  await tablets.door.syncUp("Person", { id: personId, firstName: "Lee", active: 0 });
  expect(countOpen()).toBe(0);
  // The kitchen has not heard of the deletion and clocks the person in afterwards. This punch did
  // not exist when the person was deleted, so it has to be closed when it arrives.
  await tablets.kitchen.syncUp("ClockPunch", { ...open, id: "late", parentId: "late", clockIn: now + 900 });
  expect(countOpen()).toBe(0);
});
