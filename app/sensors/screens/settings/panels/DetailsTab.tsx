/*
 * Shows the details of one sensor and lets people change its template and food simulation. The
 * sensor is a prop and the templates come from the context, while the checklists have a query of
 * their own, so only their row can be loading or fail. For a change, `RadioSettings` gets two
 * callbacks: `ask` puts the matching warning to the person, and `onChoose` passes the choice on to
 * the context.
 */
import { ScrollView } from "react-native";
import { useSelector } from "react-redux";
import { graphql } from "react-relay";
import { usePromisePortal } from "../../../../components";
import { confirm } from "../../../../components/confirm";
import { t } from "../../../../core/translator";
import { useQuery } from "../../../../graphql/client";
import { trimPaddedZeros } from "../../../devices";
import { selectMayAddDevices } from "../../../rights";
import { ListConnectionsDrawer } from "../drawers/ListConnectionsDrawer";
import { RadioSettings } from "../drawers/RadioSettings";
import { getSimulationOptions } from "../options/choices";
import { getItemCountText, getLinkedLists } from "../options/linkedLists";
import {
  getFilteredSensorTemplateOptions,
  getHasSimulatedScenario,
  getLastReading,
  getSimulation,
  getSimulationDialogProps,
  getSimulationValue,
  getTemplateDialogProps,
  getTemplateValue,
  type Warning,
} from "../options/sensorDetails";
import type { Sensor } from "../rules/rules";
import { useSensorSettingsContext } from "../useSensorSettings";
import type { DetailsTab_online_Query as ListsQuery } from "./__generated__/DetailsTab_online_Query.graphql";
import { BulletedList } from "./BulletedList";
import { SettingSection } from "./SettingSection";

interface Props {
  readonly sensor: Sensor;
}

/**
 * Gives back the promise of `confirm`, so the drawer can wait for the answer. A warning with two
 * texts, such as that for a new template with another simulation, appears with bullets.
 */
const ask = ({ title, content }: Warning): Promise<boolean> =>
  confirm({ title, text: <BulletedList items={content} />, confirmText: t("Confirm") });

/** The sensor's details, and the items of checklists that use its temperature. */
export const DetailsTab = ({ sensor }: Props) => {
  const { showPortal } = usePromisePortal();
  // Needs the right to add devices, since another template sets the sensor up anew.
  const mayChangeTemplate = useSelector(selectMayAddDevices);
  const { changeSimulation, changeTemplate, isSaving, templates, temperatureScale } =
    useSensorSettingsContext();
  const { data, loading, retry } = useQuery<ListsQuery>(
    graphql`
      query DetailsTab_online_Query($mode: ModeInput!) {
        listTemplates(mode: $mode) {
          id
          isActive
          title
          itemTemplates {
            id
            text
            type
            sensorZone {
              id
              device {
                id
              }
            }
          }
        }
      }
    `,
    {},
  );
  // Stays empty until the lists have been read. The row for checklists needs this to tell "no
  // items" from "not known yet".
  const linked = data?.listTemplates && getLinkedLists(data.listTemplates, sensor.id);
  // Empty while loading, when the row shows progress instead. Once loading ends without lists, the
  // text invites a tap, which runs the query again.
  const unread = loading ? "" : t("Could not be read. Tap to try again.");

  const chooseTemplate = () =>
    showPortal(RadioSettings<string>, {
      title: t("Template"),
      options: getFilteredSensorTemplateOptions(templates, sensor.sensorTemplate?.id),
      value: getTemplateValue(sensor),
      // "OTHER" belongs to no template, so the lookup falls back to an empty object, which counts
      // as a template without simulation.
      ask: (id) =>
        ask(getTemplateDialogProps(templates.find((template) => template.id === id) ?? {}, sensor)),
      onChoose: (id) => {
        // Finds nothing for "OTHER", and the sensor then stays as it is. That option is offered
        // only while the sensor has no template, so nothing is lost.
        const template = templates.find((other) => other.id === id);
        if (template) changeTemplate(sensor, template);
      },
    });
  // The options depend on whether one of the sensor's rules watches the simulated temperature.
  const chooseSimulation = () =>
    showPortal(RadioSettings<string>, {
      title: t("Food Simulation"),
      options: getSimulationOptions(getHasSimulatedScenario(sensor)),
      value: getSimulationValue(sensor),
      // The value is the joined pair from `getSimulationValue`, such as "NONE NONE". The warning
      // looks at its first word, while `changeSimulation` receives the whole string.
      ask: (value) => ask(getSimulationDialogProps(value)),
      onChoose: (value) => changeSimulation(sensor, value),
    });
  // The row for checklists has three cases: with linked items a tap opens the drawer, with a count
  // of zero it does nothing, and without any lists it tries again. Its progress shows only while
  // there are no lists, so reading them once more does not disturb a count that is already on
  // screen.
  return (
    <ScrollView>
      <SettingSection label={t("Last reading")} value={getLastReading(sensor.readings, temperatureScale)} />
      <SettingSection
        label={t("Template")}
        value={sensor.sensorTemplate?.name ?? t("Other")}
        isSaving={isSaving(sensor.id, "template")}
        isDisabled={!mayChangeTemplate || isSaving(sensor.id, "template")}
        onPress={chooseTemplate}
      />
      <SettingSection
        label={t("Food Simulation")}
        value={getSimulation(sensor)}
        isSaving={isSaving(sensor.id, "simulation")}
        onPress={chooseSimulation}
      />
      <SettingSection
        label={t("Checklists")}
        value={linked ? getItemCountText(linked.itemCount) : unread}
        isSaving={loading && !linked}
        onPress={
          linked
            ? linked.itemCount > 0
              ? () => showPortal(ListConnectionsDrawer, { lists: linked.lists })
              : undefined
            : retry
        }
      />
      <SettingSection
        label={t("Sensor ID")}
        value={sensor.userReadableId ? trimPaddedZeros(sensor.userReadableId) : t("None")}
      />
    </ScrollView>
  );
};
