/*
 * Draws the open work orders below a bar with a title and a search. Two values steer the list: the
 * selected work order, which comes from the path, and the search text, which is kept in state
 * here.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useOwnSearch } from "../../../auth/components/useOwnSearch";
import { useTypedSearch } from "../../../components/useTypedSearch";
import { t } from "../../../core/translator";
import { getWorkOrderInstanceIdFromPath } from "../../../items/navigation/paths";
import { ListInfoBar } from "../../../lists/components/columns/ListInfoBar";
import { useLocation } from "../../../router";
import { OpenWorkOrders } from "./OpenWorkOrders";

/** The open work orders, with the one in the path beside them. */
export const WorkOrderInstancesContainer = () => {
  // Worked out from the path on each render, so the selection needs no state of its own. Null
  // means that none is selected.
  const selectedInstanceId = getWorkOrderInstanceIdFromPath(useLocation().pathname);
  const [searchValue, setSearchValue] = useState("");
  // One `search` goes to both `useOwnSearch` and the bar.
  const search = useTypedSearch(setSearchValue);
  const { ref } = useOwnSearch(search);
  return (
    <View style={styles.fill}>
      <ListInfoBar
        title={t("Open work orders")}
        isInstanceSelected={selectedInstanceId !== null}
        ref={ref}
        onSearchChanged={search}
      />
      <OpenWorkOrders searchValue={searchValue} selectedInstanceId={selectedInstanceId} />
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
