interface Template {
  /** The place that it is for, when it is for one only. */
  readonly sensorZone?: object | null;
}

/** A group may hide templates that are for no place in particular, but not when its first one is such. */
export const getShownTemplates = <One extends Template>(
  templates: readonly One[],
  hideZonelessTemplates: boolean,
): readonly One[] =>
  hideZonelessTemplates && templates[0]?.sensorZone
    ? templates.filter(({ sensorZone }) => sensorZone)
    : templates;
