/*
 * Answers three settings fields from one stored record, and hands the question of a person's
 * locations on to `schedulingLocations`.
 */
import { readRecord } from "../../data/records";
import { SCHEDULING_SETTINGS, type SchedulingSettings } from "../../data/scheduling";
import type { Answers, FieldAnswer } from "../context";
import { schedulingLocations } from "./workplaces";

/**
 * The GraphQL names differ from the stored ones: `maxScheduleHours` reads `maxHours`. Without a
 * record the optional chain gives undefined instead of throwing.
 */
const setting =
  (name: "allowPreferred" | "maxHours" | "note"): FieldAnswer =>
  (settings, _, context) =>
    readRecord<SchedulingSettings>(context.database(settings), "SchedulingSettings", SCHEDULING_SETTINGS)?.[
      name
    ];

export const schedulingSettingsAnswers: Answers = {
  Settings: {
    schedulingNote: setting("note"),
    allowPreferred: setting("allowPreferred"),
    maxScheduleHours: setting("maxHours"),
  },
  Person: {
    schedulingLocations: ({ id }, { filter }, context) =>
      schedulingLocations(context, String(id), filter?.schedulingAdminOnly ?? false),
  },
};
