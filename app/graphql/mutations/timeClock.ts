/*
 * Records when people start and end work and breaks, as rows of ClockPunch and ShiftActivity, with
 * an optional photo for each step. The resolvers look up an existing punch or break first and then
 * write in the callback of `saveWithFiles`, where the photo is kept before the row that refers to
 * it. Clocking in and out also start a sync once the save is over. `endWork` stands apart: it
 * takes no photo and leaves saving to its caller.
 */
import { GraphQLError } from "graphql";
import { FILE_TYPES } from "../../core/constants";
import { logGeneral } from "../../core/logging";
import { dispatchAction } from "../../core/store/bridge";
import { nowInSeconds } from "../../core/time";
import { newId } from "../../core/uuid";
import type { Connection } from "../../database";
import { type Keep, saveWithFiles } from "../../database/withCapturedFiles";
import { syncManual } from "../../state/syncInfo";
import type {
  ClockInInput,
  ClockOutInput,
  CreateShiftActivityInput,
  UpdateShiftActivityInput,
} from "../schema/inputs";
import { getMutationResolver, type MutationResolvers, requireId } from "./mutation";

/**
 * Flags are stored as numbers, so a missing or null flag becomes 0 just like false.
 */
const bit = (flag: boolean | null | undefined) => (flag ? 1 : 0);

/** Stores the photo of a punch if its thumbnail is there too. It belongs to whoever clocks, not to who is signed in. */
async function keepPhoto(
  keep: Keep,
  { photoPath, thumbnailPath }: Pick<ClockInInput, "photoPath" | "thumbnailPath">,
  personId: string | null,
  failure: string,
) {
  // One path without the other counts as no photo, and the punch or break is still stored, without
  // a photo id.
  if (!photoPath || !thumbnailPath) return null;
  try {
    const { id, local } = await keep({
      path: photoPath,
      thumbnailPath,
      keepsEnding: true,
      type: FILE_TYPES.CLOCK_PUNCH_PHOTO,
      deleteAfterUpload: true,
      personId,
    });
    return { id, name: local };
  } catch (error) {
    logGeneral.error(failure, error);
    // Thrown on so that the callback of `saveWithFiles` stops here: the row would otherwise be
    // written as if no photo had been given.
    throw error;
  }
}

/** Finds a punch by its own id, or by the one that all its versions share. */
async function requirePunch(connection: Connection, id: string | null) {
  const punches = connection.getRepository("ClockPunch");
  // A row's own id wins. Only when no row has it is the id taken as the shared one, so both kinds
  // can be passed in. A null id skips both lookups and ends in the error below.
  const punch =
    id &&
    ((await punches.findOne({ where: { id } })) ?? (await punches.findOne({ where: { parentId: id } })));
  if (!punch) throw new GraphQLError("There is no such punch");
  return punch;
}

/** Pay depends on punches, so they are sent at once. Nobody waits for it: the punch is stored either way. */
const sendSoon = () => void dispatchAction(syncManual({ shouldSyncDown: false }));

const clockIn = getMutationResolver<ClockInInput>(async (input, context, connection) => {
  const personId = requireId("Person", input.personId);
  const punches = connection.getRepository("ClockPunch");
  const clockPunch = await saveWithFiles(connection, context, [punches], async (keep) => {
    const inPhoto = await keepPhoto(keep, input, personId, "clockIn");
    const id = newId();
    // The first version is its own parent: with id A it has parentId A as well, so a break that
    // stores the shared id leads back to it.
    punches.create({
      id,
      parentId: id,
      personId,
      clockIn: input.clockInTimestamp,
      manualIn: bit(Boolean(input.manualInNote)),
      manualInNote: input.manualInNote,
      inPhotoId: inPhoto?.id,
      earlyInFlag: bit(input.earlyInFlag),
      lateInFlag: bit(input.lateInFlag),
      noShiftFlag: bit(input.noShiftFlag),
      manualOut: 0,
      earlyOutFlag: 0,
      lateOutFlag: 0,
      overMaxShift: 0,
      resolved: 0,
      type: 0,
    });
    return { id, clockInTimestamp: input.clockInTimestamp, manualInNote: input.manualInNote, inPhoto };
  });
  // Comes after the awaited save, so that the sync finds the punch stored; if saving throws, no
  // sync starts.
  sendSoon();
  return { clockPunch };
});

const clockOut = getMutationResolver<ClockOutInput>(async (input, context, connection) => {
  // The input may carry the shared id, so the update below uses the own id of the row that was
  // found, and the photo gets the person of that row.
  const { id, personId } = await requirePunch(connection, requireId("ClockPunch", input.id));
  const breakId = input.shiftActivityId && requireId("ShiftActivity", input.shiftActivityId);
  const repositories = connection.getRepositories("ClockPunch", "ShiftActivity");
  const [punches, activities] = repositories;
  const clockPunch = await saveWithFiles(connection, context, repositories, async (keep) => {
    const outPhoto = await keepPhoto(keep, input, personId, "clockOut");
    // Nobody could end it any more in a punch that is over.
    if (breakId)
      activities.update({ id: breakId, endTime: input.clockOutTimestamp, updateTime: nowInSeconds() });
    punches.update({
      id,
      clockOut: input.clockOutTimestamp,
      outPhotoId: outPhoto?.id ?? null,
      outGeoLocationId: null,
      manualOut: bit(Boolean(input.manualOutNote)),
      manualOutNote: input.manualOutNote ?? null,
      earlyOutFlag: bit(input.earlyOutFlag),
      lateOutFlag: bit(input.lateOutFlag),
      noShiftFlag: bit(input.noShiftFlag),
      overMaxShift: bit(input.overMaxShift),
    });
    return { id, clockOutTimestamp: input.clockOutTimestamp, manualOutNote: input.manualOutNote, outPhoto };
  });
  sendSoon();
  return { clockPunch };
});

/**
 * Clocks somebody out who is deleted, also from a break: they are on no screen any more where it could be done. Gives the
 * repositories that still have to save it.
 */
export async function endWork(connection: Connection, personId: string) {
  const repositories = connection.getRepositories("ClockPunch", "ShiftActivity");
  const [punches, activities] = repositories;
  for (const { id, parentId, clockIn } of await punches.find({
    where: { personId, active: 1, clockOut: null },
  })) {
    // A punch must not end before it starts. With clockIn 1000 and a device clock at 940, clockOut
    // becomes 1000 and the punch lasts 0 seconds; without a clockIn the current time wins over 0.
    const clockOut = Math.max(nowInSeconds(), clockIn ?? 0);
    punches.update({ id, clockOut });
    // Breaks may refer to the punch by its own id or by the shared one, so both are matched.
    // Breaks that already have an end keep it, and open ones end in the same second as the punch.
    await activities.updateWhere({
      changes: { endTime: clockOut, updateTime: nowInSeconds() },
      where: { clockPunchId: { in: [id, parentId ?? id] }, active: 1, endTime: null },
    });
  }
  return repositories;
}

const createShiftActivity = getMutationResolver<CreateShiftActivityInput>(
  async (input, context, connection) => {
    const { scheduleShiftActivityId, scheduleShiftId } = input;
    const punch = await requirePunch(connection, requireId("ClockPunch", input.clockPunchId));
    const activities = connection.getRepository("ShiftActivity");
    return saveWithFiles(connection, context, [activities], async (keep) => {
      const inPhoto = await keepPhoto(keep, input, punch.personId, "createShiftActivity");
      const id = newId();
      const row = activities.create({
        id,
        parentId: id,
        // The id that all versions of the punch share, so that a corrected one still has its breaks.
        clockPunchId: punch.parentId ?? punch.id,
        scheduleShiftActivityId:
          scheduleShiftActivityId && requireId("ScheduleShiftActivity", scheduleShiftActivityId),
        scheduleShiftId: scheduleShiftId && requireId("ScheduleShift", scheduleShiftId),
        editPersonId: punch.personId,
        type: input.type,
        startTime: input.startTimestamp,
        manualStartNote: input.manualStartNote,
        inPhotoId: inPhoto?.id,
      });
      return { shiftActivity: { ...row, inPhoto } };
    });
  },
);

const updateShiftActivity = getMutationResolver<UpdateShiftActivityInput>(
  async (input, context, connection) => {
    const id = requireId("ShiftActivity", input.id);
    const activities = connection.getRepository("ShiftActivity");
    const activity = await activities.findOne({ where: { id } });
    if (!activity) throw new GraphQLError("There is no such break");
    // The break holds the id that the versions of its punch share, which `requirePunch` finds
    // through parentId when no row has it as its own. The punch is read for the person that the
    // photo belongs to.
    const { personId } = await requirePunch(connection, activity.clockPunchId);
    return saveWithFiles(connection, context, [activities], async (keep) => {
      const outPhoto = await keepPhoto(keep, input, personId, "updateShiftActivity error");
      activities.update({
        id,
        endTime: input.endTimestamp,
        updateTime: nowInSeconds(),
        outPhotoId: outPhoto?.id ?? null,
        manualEndNote: input.manualEndNote ?? null,
      });
      return { shiftActivity: { id, endTimestamp: input.endTimestamp, outPhoto } };
    });
  },
);

export const timeClockMutations = {
  clockIn,
  clockOut,
  createShiftActivity,
  updateShiftActivity,
} satisfies MutationResolvers;
