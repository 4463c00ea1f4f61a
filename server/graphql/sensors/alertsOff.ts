/*
 * Turns the alerts of sensors off for a while, in two ways: a pause has a fixed start and end, a
 * blackout has times of day and days of the week. Both are records of their own, and offUntil
 * combines them into the moment at which a sensor's alerts come back. Each mutation checks the
 * right first. Ending a pause removes its record, while ending a blackout keeps the record and
 * marks it inactive.
 */
import { GraphQLError } from "graphql";
import { toGlobalId } from "../../../app/core/globalId";
import { REFUSALS } from "../../../app/core/refusals";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import { randomId } from "../../connection/secrets";
import { readRecord, readRecords, removeRecord, writeRecord } from "../../data/records";
import type { AlertBlackout, AlertPause } from "../../data/sensors";
import { isOver, offUntil } from "../../sensors/alertsOff";
import { pageOf } from "../connections";
import { type Answers, type LocatedRow, nowIn, type ServerContext } from "../context";
import { requireRight } from "../rights";
import { rowNamedBy, zoneOf } from "../rows";
import { workingDeviceOf } from "./devices";

const requireOffRight = (context: ServerContext) =>
  requireRight(
    context,
    ({ isSensorAdmin, sensorsPermissions }) => isSensorAdmin || sensorsPermissions.turnOffAlerts,
  );

/**
 * Goes through workingDeviceOf, so a deleted sensor is refused before anything is stored for it.
 */
const sensorIdOf = (context: ServerContext, globalId: string) =>
  String(workingDeviceOf(context, globalId).id);

const pausesIn = (context: ServerContext) => readRecords<AlertPause>(context.database(), "AlertPause");
/**
 * Ended blackouts stay stored, so they are filtered out here for everyone who reads through this.
 */
const blackoutsIn = (context: ServerContext) =>
  readRecords<AlertBlackout>(context.database(), "AlertBlackout").filter(({ isActive }) => isActive);

/**
 * Renames the times and makes the id global. The plain sensorId stays in the result, since the
 * sensorDevice field finds its row by it.
 */
const showPause = ({ id, start, end, ...pause }: AlertPause) => ({
  ...pause,
  id: toGlobalId("SensorAlertDisable", id),
  startTimestamp: start,
  endTimestamp: end,
});
const showBlackout = ({ id, createTime, updateTime, ...blackout }: AlertBlackout) => ({
  ...blackout,
  id: toGlobalId("SensorZoneBlackout", id),
  createTimestamp: createTime,
  updateTimestamp: updateTime,
});

/**
 * Gives null while alerts are on. Pauses count as well as blackouts, so isInBlackout is also true
 * for a sensor that is merely paused.
 */
const endOf = ({ id }: LocatedRow, context: ServerContext) =>
  offUntil(
    { pauses: pausesIn(context), blackouts: blackoutsIn(context) },
    { sensorId: String(id), time: nowIn(context), zone: zoneOf(context) },
  );

/**
 * Two digits are required for each part: 07:30:00 and 23:59:59 match, 7:30:00 and 24:00:00 don't.
 */
const TIME_OF_DAY = /^([01]\d|2[0-3]):[0-5]\d:[0-5]\d$/;

export const alertsOffAnswers: Answers = {
  Query: {
    allSensorAlertDisables: (_, { sensorDeviceIds, includeUpcoming, ...args }, context) => {
      const now = nowIn(context);
      // Stays undefined without a list of sensors, and then the filter below lets every pause
      // through. An empty list is different: it matches none.
      const wanted = sensorDeviceIds?.map((id) => parseGlobalId(id));
      // At time 100, a pause that starts at 150 shows up only with includeUpcoming; one that
      // starts at exactly 100 has begun.
      const found = pausesIn(context)
        .filter((pause) => !isOver(pause, now) && (includeUpcoming || pause.start <= now))
        .filter(({ sensorId }) => wanted?.includes(sensorId) ?? true);
      return pageOf(found.map(showPause), args);
    },
  },
  SensorDevice: {
    isInBlackout: (device, _, context) => endOf(device, context) !== null,
    blackoutEndTimestamp: (device, _, context) => endOf(device, context),
    blackouts: (device, _, context) =>
      blackoutsIn(context)
        .filter(({ sensorId }) => sensorId === device.id)
        .map(showBlackout),
  },
  SensorAlertDisable: { sensorDevice: rowNamedBy("SensorDevice", "sensorId") },
  Mutation: {
    createSensorAlertDisable(input, context) {
      requireOffRight(context);
      const { startTimestamp: start, endTimestamp: end, readingTypes, reason = null } = input;
      if (end <= start) throw new GraphQLError("The end has to come after the start");
      // Makes one pause per sensor. All sensors are looked up before the first pause is written,
      // so a deleted one among them stops the request with nothing stored.
      const pauses = input.sensorDeviceIds.map((id) => ({
        id: randomId(),
        sensorId: sensorIdOf(context, id),
        reason,
        start,
        end,
        readingTypes,
      }));
      for (const pause of pauses) writeRecord<AlertPause>(context.database(), "AlertPause", pause);
      return { sensorAlertDisables: pauses.map(showPause) };
    },
    deleteSensorAlertDisable({ id }, context) {
      requireOffRight(context);
      // The pause is read before it is removed, because the answer still shows it.
      const pause = readRecord<AlertPause>(context.database(), "AlertPause", parseGlobalId(id) ?? "");
      if (!pause) throw new GraphQLError(REFUSALS.scheduleGone);
      removeRecord(context.database(), "AlertPause", pause.id);
      return { sensorAlertDisable: showPause(pause) };
    },
    createSensorZoneBlackout({ sensorDeviceId, startTime, endTime, daysOfTheWeek }, context) {
      requireOffRight(context);
      if (![startTime, endTime].every((time) => TIME_OF_DAY.test(time)))
        throw new GraphQLError("A time of day has hours, minutes and seconds");
      const time = nowIn(context);
      const blackout: AlertBlackout = {
        id: randomId(),
        sensorId: sensorIdOf(context, sensorDeviceId),
        isActive: true,
        startTime,
        endTime,
        daysOfTheWeek: daysOfTheWeek ?? [],
        createTime: time,
        updateTime: time,
      };
      writeRecord(context.database(), "AlertBlackout", blackout);
      return { sensorZoneBlackout: showBlackout(blackout) };
    },
    deactivateSensorZoneBlackout({ id }, context) {
      requireOffRight(context);
      // Searches active blackouts only, so ending the same one twice is refused the second time.
      const found = blackoutsIn(context).find((blackout) => blackout.id === parseGlobalId(id));
      if (!found) throw new GraphQLError(REFUSALS.scheduleGone);
      const ended = { ...found, isActive: false, updateTime: nowIn(context) };
      writeRecord(context.database(), "AlertBlackout", ended);
      return { sensorZoneBlackout: showBlackout(ended) };
    },
  },
};
