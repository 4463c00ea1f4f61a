import type { ComponentProps } from "react";
import { StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useAppTheme, useDimensions } from "../../../components";
import { AppBar } from "../../../components/AppBar";
import { isFlagEnabled } from "../../../core/application/devFlags";
import { t } from "../../../core/translator";
import { getConnectionNodes, QueryState, useLiveQuery } from "../../../graphql/client";
import { WORK_ORDER_HISTORY } from "../../../items/navigation/paths";
import { ListDisplayPlaceholder } from "../../../lists/components/ListDisplayPlaceholder";
import { ListInstanceNotFound } from "../../../lists/components/ListInstanceNotFound";
import { useContentLanguages } from "../../../lists/components/useContentLanguages";
import { useHistory } from "../../../router";
import { Header } from "../../components/Header";
import { WorkOrderMetadata } from "../../components/WorkOrderMetadata";
import { usePropertyActions } from "../properties/usePropertyActions";
import { WorkOrderProperties } from "../properties/WorkOrderProperties";
import type { WorkOrderInstanceHistoryQuery } from "./__generated__/WorkOrderInstanceHistoryQuery.graphql";

const query = graphql`
  query WorkOrderInstanceHistoryQuery(
    $filter: WorkOrderInstancesFilter
    $languageCodes: [String!]
    $mode: ModeInput
  ) {
    allWorkOrderInstances(filter: $filter, mode: $mode) {
      edges {
        node {
          id
          completionTimestamp
          ...Header_instance
          ...WorkOrderMetadata_instance
          instanceProperties {
            ...propertyItem_property @relay(mask: false)
            notes {
              ...AppendedNotes_note @relay(mask: false)
            }
          }
        }
      }
    }
  }
`;

/** A closed work order. */
export const WorkOrderInstanceHistory = ({ id }: { readonly id: string }) => {
  const history = useHistory();
  const { colors } = useAppTheme();
  const { isMobile } = useDimensions();
  const result = useLiveQuery<WorkOrderInstanceHistoryQuery>(
    query,
    { filter: { instanceIds: [id] }, languageCodes: useContentLanguages() },
    // Follows files, since photos arrive after the answers that they belong to.
    { online: true, tables: ["File"] },
  );
  const [workOrder] = getConnectionNodes(result.data?.allWorkOrderInstances);
  const close = () => history.goUp(WORK_ORDER_HISTORY);
  return (
    <View style={[styles.fill, { backgroundColor: colors.background }]}>
      {isMobile && !workOrder && <AppBar title={t("Closed work orders")} onBackButtonPressed={close} />}
      <QueryState
        query={result}
        data={workOrder}
        loading={<ListDisplayPlaceholder />}
        empty={<ListInstanceNotFound />}
        failed={t("The work order could not be read")}
      >
        {(instance) => (
          <>
            <Header instance={instance} onPressBackButton={close} />
            <WorkOrderMetadata instance={instance} />
            <ClosedProperties
              instanceId={id}
              properties={instance.instanceProperties ?? []}
              completionTimestamp={instance.completionTimestamp}
            />
          </>
        )}
      </QueryState>
    </View>
  );
};

interface ClosedProps extends Pick<
  ComponentProps<typeof WorkOrderProperties>,
  "properties" | "completionTimestamp"
> {
  readonly instanceId: string;
}

/** The answers of a closed work order. They can only be changed in builds with that flag. */
const ClosedProperties = ({ instanceId, ...rest }: ClosedProps) => {
  const { actions } = usePropertyActions({ instanceId, properties: rest.properties, online: true });
  return (
    <WorkOrderProperties {...rest} actions={isFlagEnabled("CLOSE_WORK_ORDER_UPDATE") ? actions : undefined} />
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
