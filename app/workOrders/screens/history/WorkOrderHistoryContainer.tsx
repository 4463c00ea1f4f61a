import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useAuth } from "../../../auth/components/AuthProvider";
import { LoginFirst } from "../../../auth/components/LoginFirst";
import { useTypedSearch } from "../../../components/useTypedSearch";
import { t } from "../../../core/translator";
import { useIsOffline } from "../../../graphql/client";
import { getWorkOrderInstanceIdFromPath } from "../../../items/navigation/paths";
import { ListInfoBar } from "../../../lists/components/columns/ListInfoBar";
import { useLocation } from "../../../router";
import { ClosedWorkOrders } from "./ClosedWorkOrders";

/** Closed work orders, as the server has them. */
export const WorkOrderHistoryContainer = () => {
  const { isAuthed } = useAuth();
  const isOffline = useIsOffline();
  const selectedInstanceId = getWorkOrderInstanceIdFromPath(useLocation().pathname);
  const [searchValue, setSearchValue] = useState("");
  const search = useTypedSearch(setSearchValue);
  // What somebody searched for is theirs.
  if (!isAuthed && searchValue !== "") setSearchValue("");
  const maySearch = isAuthed && !isOffline;
  return (
    <View style={styles.fill}>
      <ListInfoBar
        title={t("Closed work orders")}
        isInstanceSelected={isAuthed && selectedInstanceId !== null}
        onSearchChanged={maySearch ? search : undefined}
        closeSearch={!maySearch}
      />
      {isAuthed ? (
        <ClosedWorkOrders searchValue={searchValue} selectedInstanceId={selectedInstanceId} />
      ) : (
        <LoginFirst
          icon="lock-outline"
          header={t("Closed work orders locked.")}
          caption={t("You must first log in with your PIN to view closed work orders.")}
        />
      )}
    </View>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 } });
