/** The sensor also tells how warm food would be, which follows the air slowly. */
export const isSimulationOn = (simulation: string | null | undefined): boolean =>
  simulation != null && simulation !== "NONE";

interface Template {
  readonly simulation?: string | null;
  readonly conditions?: readonly { readonly readingType?: string | null }[] | null;
}

/** Without a simulation, a template's rules on the food's temperature watch the air. */
export const formatConditionsTemplate = <One extends Template>(template: One): One =>
  isSimulationOn(template.simulation)
    ? template
    : {
        ...template,
        conditions: template.conditions?.map((condition) =>
          condition.readingType === "TEMPERATURE_SIMULATED"
            ? { ...condition, readingType: "TEMPERATURE" }
            : condition,
        ),
      };
