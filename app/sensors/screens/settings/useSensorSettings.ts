/*
 * Combines the live query of all sensors with the changes still being saved and with the choice of
 * panel, sensor and rule, and hands the result to the panels through a context. Actions go through
 * `save` of `useEdits`, which reads the sensor anew and passes it to `write` as `latest`. Writes
 * of rules are therefore built from `latest` and not from what the screen showed at the tap. The
 * choice is kept as ids and looked up in each render, so the panels follow new data and notice
 * when a rule is gone.
 */
import { createContext, useContext, useMemo, useState } from "react";
import { useSelector } from "react-redux";
import SnackbarManager from "../../../components/snackbar/SnackbarManager";
import { t } from "../../../core/translator";
import { type Commit, getConnectionNodes, useLiveQuery } from "../../../graphql/client";
import { UnsavedContext } from "../../../router";
import { selectPreferredTemperatureScale } from "../../../state/settings/selectors";
import type { SensorSettings_online_deactivateScenario_Mutation as DeactivateScenario } from "./__generated__/SensorSettings_online_deactivateScenario_Mutation.graphql";
import type { SensorSettings_online_Query as SettingsQuery } from "./__generated__/SensorSettings_online_Query.graphql";
import type { SensorSettings_online_updateSensorDeviceSimulation_Mutation as UpdateSimulation } from "./__generated__/SensorSettings_online_updateSensorDeviceSimulation_Mutation.graphql";
import type { SensorSettings_online_updateSensorTemplate_Mutation as UpdateTemplate } from "./__generated__/SensorSettings_online_updateSensorTemplate_Mutation.graphql";
import type { Panel } from "./layout";
import { getRoleOptions, getSensorTemplateOptions, type TemplateOption } from "./options/records";
import { readSimulation } from "./options/sensorDetails";
import { type Change, changeRuleOf } from "./rules/changes";
import { getNeighbour, type Rule, type Sensor, toSensor } from "./rules/rules";
import { hasCrossedBounds, shouldUseDefaultValues } from "./rules/thresholds";
import { writeNewRule, writeRule } from "./rules/write";
import { deactivateScenario, settingsQuery, updateSimulation, updateTemplate } from "./SensorSettings";
import { type Setting, useEdits } from "./useEdits";

/** The panel, sensor and rule that somebody has chosen. */
interface View {
  readonly panel: Panel;
  readonly sensorId: string | null;
  /**
   * May still name a rule that has since been deleted. `rule` is then undefined, and the returned
   * `panel` falls back to the middle.
   */
  readonly ruleId: string | null;
}

/** Tables by which the device hears that others have changed rules. */
const FOLLOWED = ["Scenario", "ScenarioCondition", "SensorZoneInstance"];

/**
 * Callers return after this without throwing. The save thus counts as done, and nobody is asked to
 * try again what can't succeed.
 */
const tellOfOthers = (): void =>
  SnackbarManager.show(t("Somebody else has changed this meanwhile. Please look at how it is now."), {
    duration: SnackbarManager.LONG,
  });

/** Another range brings the default limits, which suit a fridge and may be wrong for a freezer. */
const tellOfNewLimits = (): void =>
  SnackbarManager.show(t("This alert has new limits. Please check that they are right."), {
    duration: SnackbarManager.LONG,
  });

/** The data and actions for all panels of the settings. */
export const useSensorSettings = (isSmallLayout: boolean) => {
  const query = useLiveQuery<SettingsQuery>(settingsQuery, {}, { online: true, tables: FOLLOWED });
  const temperatureScale = useSelector(selectPreferredTemperatureScale);
  // When a sensor can't be read during a save, the whole query is retried, so that the screen
  // doesn't keep data that may be out of date.
  const { save, preview, isSaving } = useEdits(query.retry);
  const [view, setView] = useState<View>({ panel: "left", sensorId: null, ruleId: null });
  const unsaved = useContext(UnsavedContext);

  const { sensorDevices, roles, sensorTemplateGroups } = query.data ?? {};
  // Converted once per answer of the server. The previews are laid over it below, outside the
  // memo, because they change with each edit.
  const known = useMemo(
    () => ({
      sensors: sensorDevices?.filter(({ isActive }) => isActive !== false).map(toSensor),
      roles: getRoleOptions(roles),
      templates: getSensorTemplateOptions(getConnectionNodes(sensorTemplateGroups)),
    }),
    [sensorDevices, roles, sensorTemplateGroups],
  );
  // The empty list spares the lookups below a check while loading. The returned `sensors` is null
  // in that case, so that loading isn't taken for having no sensors.
  const sensors = known.sensors?.map(preview) ?? [];
  const sensor = sensors.find(({ id }) => id === view.sensorId);
  const rule = sensor?.scenarios.find(({ id }) => id === view.ruleId);

  const changeRule = (
    { id }: Rule,
    setting: Setting,
    change: Change<Rule>,
    write: (commit: Commit, rule: Rule) => Promise<unknown> = writeRule,
  ) => {
    // Without a chosen sensor there is nothing to read before the write, so the change is dropped.
    if (!sensor) return;
    void save({
      sensorId: sensor.id,
      subjectId: id,
      setting,
      change: changeRuleOf(id, change),
      isStepwise: write !== writeRule,
      // Applies `change` a second time, now to the rule as the server has it. If somebody else has
      // set the reading to 3 while the duration is changed to 1800, `next` has both.
      write: async (commit, latest) => {
        const old = latest?.scenarios.find((other) => other.id === id);
        const next = old && change(old);
        // `next` is missing when the sensor or the rule is gone. Two changes that are each valid
        // can also give crossed limits together, and then nothing is written.
        if (!next || hasCrossedBounds(next)) return tellOfOthers();
        await write(commit, next);
        // Comes after the write, so a change that failed announces no new limits.
        if (shouldUseDefaultValues(old, next)) tellOfNewLimits();
      },
    });
  };

  /** The rule belongs to the sensor for which somebody began it, even if they have chosen another one since. */
  const addRule = ({ id }: Sensor) =>
    void save({
      sensorId: id,
      subjectId: id,
      setting: "rule",
      // There is no `change` here, since the rule has no id until the server has made it. Nothing
      // shows in advance.
      write: async (commit, latest) => {
        if (!latest) return tellOfOthers();
        // At most one role, the first with administrators. Without such a role the list is empty,
        // and the rule is still made.
        const admins = known.roles.filter(({ isSensorsAdmin }) => isSensorsAdmin).slice(0, 1);
        const ruleId = await writeNewRule(commit, latest, admins, temperatureScale);
        // Uses the view as it is by now, not as it was at the tap. Somebody who has gone on to the
        // freezer stays there, and the cooler's new rule waits in its list.
        return setView((current) =>
          current.sensorId === id ? { ...current, ruleId, panel: "right" } : current,
        );
      },
    });

  const deleteRule = (of: Sensor, { id }: Rule) =>
    void save({
      sensorId: of.id,
      subjectId: id,
      setting: "rule",
      waits: true,
      // Not shown in advance because of `waits`, but still needed: after a lost answer `useEdits`
      // applies it to the sensor read anew, and if that alters nothing, the rule is gone and the
      // deletion counts as done.
      change: (latest) => ({ ...latest, scenarios: latest.scenarios.filter((other) => other.id !== id) }),
      write: async (commit, latest) => {
        const scenarios = latest?.scenarios ?? [];
        // Somebody else may have deleted the rule already. The request is then skipped, and the
        // view still moves on.
        if (scenarios.some((other) => other.id === id))
          await commit<DeactivateScenario>({ mutation: deactivateScenario, variables: { id } });
        // Looked up in the list from before the deletion, in which the rule still has its place.
        const ruleId = getNeighbour(scenarios, id)?.id ?? null;
        // Moves only if the deleted rule is still the open one. A wide layout goes on to the
        // neighbour, a small one returns to the list, as does a sensor without another rule.
        setView((current) =>
          current.ruleId === id
            ? { ...current, ruleId, panel: isSmallLayout || !ruleId ? "middle" : current.panel }
            : current,
        );
      },
    });

  const changeSimulation = ({ id }: Sensor, value: string) => {
    const simulation = readSimulation(value);
    void save({
      sensorId: id,
      subjectId: id,
      setting: "simulation",
      change: (latest) => ({ ...latest, ...simulation }),
      // Needs no `latest`: the simulation is replaced as a whole and depends on nothing that
      // others may have changed.
      write: (commit) =>
        commit<UpdateSimulation>({ mutation: updateSimulation, variables: { id, ...simulation } }),
    });
  };

  /** Changes the template, which also replaces the sensor's rules by those of the template. */
  const changeTemplate = ({ id }: Sensor, template: TemplateOption) => {
    const { name, simulation, simulationSensitivity, unitType } = template;
    const sensorTemplate = { id: template.id, name, unitType };
    void save({
      sensorId: id,
      subjectId: id,
      setting: "template",
      // The rules that come with the template aren't known in advance, so the old ones show until
      // the sensor is read again after the save.
      change: (latest) => ({ ...latest, sensorTemplate, simulation, simulationSensitivity }),
      write: async (commit, latest) => {
        if (!latest) return tellOfOthers();
        const { location, name: sensorName, userReadableId } = latest;
        // The mutation takes the whole sensor and not just its template. Name and location come
        // from `latest`, so that a name changed elsewhere in the meantime isn't set back.
        const changed = {
          devEUI: userReadableId,
          locationId: location?.id ?? "",
          name: sensorName ?? "",
          sensorTemplateId: template.id,
          useTemplateDefaults: true,
        };
        return commit<UpdateTemplate>({ mutation: updateTemplate, variables: { sensorDevices: [changed] } });
      },
    });
  };

  return {
    query,
    /** Null until everything is loaded that the panels need. */
    sensors: roles && sensorTemplateGroups && known.sensors ? sensors : null,
    roles: known.roles,
    templates: known.templates,
    temperatureScale,
    sensor,
    rule,
    /** The panel of a rule closes when the rule is gone. */
    panel: view.panel === "right" && !rule ? "middle" : view.panel,
    isSmallLayout,
    isSaving,
    showPanel: (panel: Panel) => setView((current) => ({ ...current, panel })),
    selectSensor: ({ id }: Sensor) => {
      // The same sensor again only returns to its list. The rule stays chosen, and no question
      // about unsaved text is needed.
      if (id === view.sensorId) setView({ ...view, panel: "middle" });
      else unsaved.leave(() => setView({ panel: "middle", sensorId: id, ruleId: null }));
    },
    // Opening the chosen rule again loses nothing and happens at once. For another one,
    // `unsaved.leave` decides whether `show` runs, since a half-typed limit would be lost.
    selectRule: ({ id }: Rule) => {
      const show = () => setView((current) => ({ ...current, panel: "right", ruleId: id }));
      if (id === view.ruleId) show();
      else unsaved.leave(show);
    },
    changeRule,
    addRule,
    deleteRule,
    changeSimulation,
    changeTemplate,
  } as const;
};

type SensorSettings = ReturnType<typeof useSensorSettings>;

export const SensorSettingsContext = createContext<SensorSettings | null>(null);

/**
 * Throws outside the provider, so that panels needn't check for null.
 */
export const useSensorSettingsContext = (): SensorSettings => {
  const settings = useContext(SensorSettingsContext);
  if (!settings) throw new Error("The settings of sensors are not around this");
  return settings;
};
