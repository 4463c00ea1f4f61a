/*
 * Serves the sensor templates, which are stored inside their groups, and finds the one that a
 * sensor uses. Records hold plain ids, which become global ids on the way out, so lookups in here
 * need the plain form.
 */
import { toGlobalId } from "../../../app/core/globalId";
import { readRecord, readRecords } from "../../data/records";
import type { SensorDetails, SensorTemplate, SensorTemplateGroup } from "../../data/sensors";
import { pageOf } from "../connections";
import type { Answers, ServerContext } from "../context";

const TYPE = "SensorTemplate";

const groupsIn = (context: ServerContext) =>
  readRecords<SensorTemplateGroup>(context.database(), "SensorTemplateGroup");

export const findTemplate = (context: ServerContext, id: string | null): SensorTemplate | undefined =>
  groupsIn(context)
    .flatMap(({ templates }) => templates)
    .find((template) => template.id === id);

/**
 * The spread comes first, so that the global id replaces the plain one.
 */
const show = (template: SensorTemplate) => ({
  ...template,
  id: toGlobalId(TYPE, template.id),
  isActive: true,
  sensorZone: null,
});

export const sensorTemplateAnswers: Answers = {
  Query: {
    sensorTemplateGroups: (_, args, context) =>
      pageOf(
        groupsIn(context).map(({ id, name, icon, templates }) => ({
          id: toGlobalId("SensorTemplateGroup", id),
          name,
          icon,
          hideTemplates: false,
          isActive: true,
          templates: templates.map(show),
        })),
        args,
      ),
  },
  SensorDevice: {
    sensorTemplate: ({ id }, _, context) => {
      const details = readRecord<SensorDetails>(context.database(), "SensorDetails", String(id));
      const template = findTemplate(context, details?.templateId ?? null);
      // A sensor without details, one without a template and one whose template is in no group all
      // get null.
      return template ? show(template) : null;
    },
  },
};
