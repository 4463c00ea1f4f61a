interface Template {
  /** The place for which the template is meant, if it is for one only. */
  readonly sensorZone?: object | null;
}

/** Leaves out templates that are for no place, if the group wants that and its first template has a place. */
export const getShownTemplates = <One extends Template>(
  templates: readonly One[],
  hideZonelessTemplates: boolean,
): readonly One[] =>
  hideZonelessTemplates && templates[0]?.sensorZone
    ? templates.filter(({ sensorZone }) => sensorZone)
    : templates;
