/*
 * Leads through two questions, first the place and then the unit, before the form for a new sensor
 * opens. The query brings all groups with their templates at once, so moving between the steps
 * changes only groupId and needs no new request. A chosen unit goes into the store and its id into
 * the address. If nothing can be chosen in a step, QueryState is given a redirect to the form
 * without a template.
 */
import { useState } from "react";
import { useDispatch } from "react-redux";
import { graphql } from "react-relay";
import { t } from "../../../core/translator";
import { QueryState, useLiveQuery } from "../../../graphql/client";
import { Redirect, useHistory, useWayBack } from "../../../router";
import { NoInternetState } from "../../components/NoInternetState";
import { getAddSensorRoute, SENSORS_PATH } from "../../paths";
import { setSensorTemplate } from "../../state/sensorTemplate";
import type { SensorTemplatesContainer_online_Query } from "./__generated__/SensorTemplatesContainer_online_Query.graphql";
import { getShownTemplates } from "./shownTemplates";
import { WizardButton } from "./WizardButton";
import { WizardFrame } from "./WizardFrame";

/**
 * Ignores case, so "CUSTOM" fits too. A missing name gives false, which lets the first step call
 * this without a group.
 */
const isCustom = (name: string | null | undefined): boolean => name?.toLowerCase() === "custom";

/** Asks for the place and the unit of a new sensor, which gives it a name and the usual rules for such units. */
export const SensorTemplatesContainer = () => {
  const history = useHistory();
  const dispatch = useDispatch();
  // Null means the first step. The id is kept rather than the group, so the group is looked up in
  // the current data at each render.
  const [groupId, setGroupId] = useState<string | null>(null);
  const query = useLiveQuery<SensorTemplatesContainer_online_Query>(
    graphql`
      query SensorTemplatesContainer_online_Query($mode: ModeInput!) {
        sensorTemplateGroups(mode: $mode) {
          edges {
            node {
              id
              name
              icon
              hideTemplates
              isActive
              templates {
                id
                name
                isActive
                sensorZone {
                  id
                }
              }
            }
          }
        }
      }
    `,
    {},
    { online: true, tables: [] },
  );
  // Keeps active groups with at least one active template; returning [] makes flatMap drop the
  // others. Without data the result stays undefined, which differs from an empty list of groups.
  const groups = query.data?.sensorTemplateGroups?.edges?.flatMap((edge) =>
    edge?.node?.isActive && edge.node.templates?.some(({ isActive }) => isActive) ? edge.node : [],
  );
  const group = groups?.find(({ id }) => id === groupId);
  // Inactive templates must go first, because getShownTemplates decides by the first template in
  // the list. An inactive one in front could otherwise change which units are shown.
  const templates = getShownTemplates(
    group?.templates?.filter(({ isActive }) => isActive) ?? [],
    group?.hideTemplates ?? false,
  );
  // Shared by both steps, so that loading, failure and emptiness are handled alike in each.
  const states = {
    query,
    // Without a unit to choose, the sensor is added by its name and ID alone.
    empty: <Redirect to={getAddSensorRoute()} />,
    offline: <NoInternetState onRetry={query.retry} />,
  };
  // Serves the button in the frame and useWayBack alike, so both go from the units to the places,
  // and from the places out of the wizard.
  const leave = () => (groupId === null ? history.goUp(SENSORS_PATH) : setGroupId(null));
  useWayBack(leave);

  return (
    <WizardFrame
      title={
        group ? t("Which unit will the sensor be installed in?") : t("Where will you install this sensor?")
      }
      subtitle={group && !isCustom(group.name) ? t("(You can nickname the sensor later.)") : undefined}
      warning={
        isCustom(group?.name)
          ? t(
              "Sensors with Custom templates will not be integrated with Food Safety Lists or have all Food Safety Settings Applied.",
            )
          : undefined
      }
      isFirstStep={!group}
      onLeave={leave}
    >
      {group ? (
        <QueryState {...states} data={templates}>
          {(all) =>
            all.map(({ id, name }) => (
              <WizardButton
                key={id}
                horizontal
                text={name ?? ""}
                onPress={() => {
                  // Stored before the form opens, because the address carries just the id, while
                  // the name to suggest comes from the store.
                  dispatch(setSensorTemplate({ id, name: name ?? "" }));
                  history.push(getAddSensorRoute(id));
                }}
              />
            ))
          }
        </QueryState>
      ) : (
        <QueryState {...states} data={groups}>
          {(all) =>
            all.map(({ id, name, icon }) => (
              <WizardButton key={id} text={name ?? ""} icon={icon} onPress={() => setGroupId(id)} />
            ))
          }
        </QueryState>
      )}
    </WizardFrame>
  );
};
