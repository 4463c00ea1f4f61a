/*
 * Lists, adds and removes the lights that show alerts. Lights are kept as records rather than
 * table rows, and removing one only marks it inactive. What a light shows is not stored: it is
 * worked out from the open alerts whenever a light is sent in an answer, so all lights answered in
 * one context show the same state.
 */
import { GraphQLError } from "graphql";
import { toGlobalId } from "../../../app/core/globalId";
import { parseGlobalId } from "../../../app/graphql/execution/ids";
import { sql } from "../../../app/graphql/execution/sql";
import { randomId } from "../../connection/secrets";
import { readRecord, readRecords, writeRecord } from "../../data/records";
import type { AlertDetails, AlertLight } from "../../data/sensors";
import { INTERVAL } from "../../sensors/rules";
import { pageOf } from "../connections";
import { type Answers, nowIn, type ServerContext } from "../context";
import { isLight, plainNumber, requireDeviceRight } from "./hardware";

const RECORD = "AlertLight";
const TYPE = "VisualAlertDevice";

/** Shines as the most urgent alert that is open. */
function stateOf(context: ServerContext) {
  // An alert is open as long as it has no end time and is still active.
  const open = context.query(sql`SELECT id FROM ScenarioEvent WHERE endTime IS NULL AND active = 1`);
  const urgencies = open.map(
    ({ id }) => readRecord<AlertDetails>(context.database(), "AlertDetails", String(id))?.alertType,
  );
  // The order decides: with one WARNING and one ALERT open the answer is LEVEL_3. Alerts without
  // details give undefined here and light nothing.
  if (urgencies.includes("ALERT")) return "LEVEL_3";
  return urgencies.includes("WARNING") ? "LEVEL_2" : "OFF";
}

/**
 * The time is the later of the light's own enqueueTime and the start of the current interval. If
 * INTERVAL were 600, then at 1250 the start is 1200, and a light enqueued at 1230 shows 1230 until
 * 1800.
 */
const show = (context: ServerContext, { id, devEUI, name, enqueueTime }: AlertLight) => ({
  id: toGlobalId(TYPE, id),
  devEUI,
  name,
  // Lights hear how things stand each time that sensors report.
  lastEnqueueTimestamp: Math.max(enqueueTime, nowIn(context) - (nowIn(context) % INTERVAL)),
  visualAlertDeviceGroup: { id: toGlobalId("VisualAlertDeviceGroup", id), currentState: stateOf(context) },
});

export const lightAnswers: Answers = {
  Query: {
    // Without a filter, or with isActive null in it, removed lights are listed too. Filtering
    // comes before paging, so pages are cut from the matching lights.
    allVisualAlertDevices: (_, { filter, ...args }, context) =>
      pageOf(
        readRecords<AlertLight>(context.database(), RECORD)
          .filter(({ isActive }) => filter?.isActive == null || isActive === filter.isActive)
          .map((light) => show(context, light)),
        args,
      ),
  },
  Mutation: {
    createVisualAlertDevice({ devEUI, name }, context) {
      requireDeviceRight(context);
      // Compares the numbers without leading zeros and in small letters, so another spelling of
      // the same number is still a duplicate. Only active lights count, so a removed one can be
      // added again and gets a new record.
      const isSame = (light: AlertLight) => plainNumber(light.devEUI) === plainNumber(devEUI);
      if (
        readRecords<AlertLight>(context.database(), RECORD).some((light) => light.isActive && isSame(light))
      )
        throw new GraphQLError("Visual alert device already exists");
      if (!isLight(devEUI)) throw new GraphQLError("Sensor has not been configured");
      const light: AlertLight = {
        id: randomId(),
        devEUI,
        name,
        isActive: true,
        enqueueTime: nowIn(context),
      };
      writeRecord(context.database(), RECORD, light);
      return { visualAlertDevice: show(context, light) };
    },
    deleteVisualAlertDevice({ id }, context) {
      requireDeviceRight(context);
      const light = readRecord<AlertLight>(context.database(), RECORD, parseGlobalId(id) ?? "");
      if (!light) throw new GraphQLError("There is no such light any more");
      // Keeps the record, so that the light can still be listed as inactive.
      writeRecord(context.database(), RECORD, { ...light, isActive: false });
      return { visualAlertDevice: show(context, light) };
    },
  },
};
