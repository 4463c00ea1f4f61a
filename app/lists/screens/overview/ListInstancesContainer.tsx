import type { ReactElement } from "react";
import { StyleSheet, View } from "react-native";
import { useSelector } from "react-redux";
import { useAtSignOut } from "../../../auth/components/useAtSignOut";
import { Loader } from "../../../components";
import { serialiseError } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useGeofenceGate } from "../../../device/geofence/useGeofenceGate";
import { QueryState } from "../../../graphql/client";
import { LIST_INSTANCES } from "../../../items/navigation/paths";
import { useRangeOfToday } from "../../../items/navigation/useRangeOfToday";
import { LIST_MODULES } from "../../../listEngine/constants";
import { useHistory, useLocation } from "../../../router";
import { parseQuery } from "../../../router/queryString";
import { selectAuthedPersonId } from "../../../state/auth/personAuth";
import { selectIsGeofenceEnabled } from "../../../state/settings/selectors";
import {
  getListCategory,
  isListDisplayLocked,
  isViewingPredefinedListsHistory,
} from "../../components/categories";
import { ListInfoBar } from "../../components/columns/ListInfoBar";
import { LockedState } from "../../components/columns/LockedState";
import { TroubleShootingState } from "../../components/columns/TroubleShootingState";
import { SideDrawer, useSelectedRowId } from "../../components/SideDrawer";
import { useOpenStarted } from "../../components/startedProcess";
import { ListEmptyState } from "./ListEmptyState";
import { ListInstanceContentRoute } from "./ListInstanceContentRoute";
import { ListInstancesColumn } from "./ListInstancesColumn";
import { useListInstances } from "./useListInstances";

/** The lists of the category that the route names, with the open one beside them. */
export const ListInstancesContainer = () => {
  useRangeOfToday();
  useAllListsForNextPerson();
  const isInstanceSelected = useSelectedRowId() !== null;
  const lock = useLock();
  return (
    <View style={styles.fill}>
      <ListInfoBar isInstanceSelected={isInstanceSelected && !lock} />
      {lock ?? <Lists isInstanceSelected={isInstanceSelected} />}
    </View>
  );
};

/**
 * Whoever is signed out leaves all lists to the next person, who may have none of their own, and no access to past ones. The
 * column changes while its person is still there, so that an open list stays open. One of the history closes.
 */
const useAllListsForNextPerson = () => {
  const history = useHistory();
  useAtSignOut(() => {
    const { pathname, search } = history.location;
    if (!isListDisplayLocked(false, getListCategory(history.location))) return;
    const path = isViewingPredefinedListsHistory(parseQuery(search)) ? LIST_INSTANCES : pathname;
    history.replace(`${path}?mode=ALL`);
  });
};

const useLock = (): ReactElement | null => {
  const location = useLocation();
  const gate = useGeofenceGate(selectIsGeofenceEnabled, t("Lists"));
  const isSignedIn = useSelector(selectAuthedPersonId) !== undefined;
  // Lists of past days can be read anywhere.
  if (gate && !isViewingPredefinedListsHistory(parseQuery(location.search))) return gate;
  const category = getListCategory(location);
  return isListDisplayLocked(isSignedIn, category) ? <LockedState listCategory={category} /> : null;
};

const Lists = ({ isInstanceSelected }: { readonly isInstanceSelected: boolean }) => {
  const location = useLocation();
  const { lists, isHistory, ...query } = useListInstances();
  const { loading, error, retry } = query;
  useOpenStarted(lists);
  const isProcesses = parseQuery(location.search).workflowId !== undefined;
  const module = isProcesses ? LIST_MODULES.TimeTemperature : LIST_MODULES.Lists;

  const nothing = (
    <ListEmptyState listCategory={getListCategory(location)} readonly={isHistory} module={module} />
  );
  const column = (
    <QueryState
      query={query}
      data={lists}
      // While the server is asked again, its earlier empty answer may be outdated.
      empty={isHistory && loading ? <Loader /> : nothing}
      failed={<TroubleShootingState error={serialiseError(error).message} retry={retry} />}
      offline={t("Lists of past days are shown when there is a connection.")}
    >
      {(listInstances) => <ListInstancesColumn {...{ loading, isHistory, module, listInstances }} />}
    </QueryState>
  );
  // An open list stays open even when the column has become empty or fails.
  if (!lists?.length && !isInstanceSelected) return column;
  return <SideDrawer drawer={column} content={<ListInstanceContentRoute />} />;
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
