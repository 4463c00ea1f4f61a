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
export const WorkOrderHistoryContainer = () => (
  <View style={styles.fill}>{useAuth().isAuthed ? <SearchableWorkOrders /> : <LockedWorkOrders />}</View>
);

/** What somebody has searched for goes with them. */
const SearchableWorkOrders = () => {
  const isOffline = useIsOffline();
  const selectedInstanceId = getWorkOrderInstanceIdFromPath(useLocation().pathname);
  const [typed, setTyped] = useState("");
  const [searchValue, setSearchValue] = useState("");
  const search = useTypedSearch(setSearchValue);
  const change = (text: string) => {
    setTyped(text);
    search(text);
  };
  // Without a connection the field is gone, and what it has found stays.
  const title = searchValue
    ? t('Closed work orders: "%{text}"', { text: searchValue })
    : t("Closed work orders");
  return (
    <>
      <ListInfoBar
        title={title}
        isInstanceSelected={selectedInstanceId !== null}
        searchValue={typed}
        onSearchChanged={isOffline ? undefined : change}
        closeSearch={isOffline}
      />
      <ClosedWorkOrders searchValue={searchValue} selectedInstanceId={selectedInstanceId} />
    </>
  );
};

const LockedWorkOrders = () => (
  <>
    <ListInfoBar title={t("Closed work orders")} isInstanceSelected={false} />
    <LoginFirst
      icon="lock-outline"
      header={t("Closed work orders locked.")}
      caption={t("You must first log in with your PIN to view closed work orders.")}
    />
  </>
);

const styles = StyleSheet.create({ fill: { flex: 1 } });
