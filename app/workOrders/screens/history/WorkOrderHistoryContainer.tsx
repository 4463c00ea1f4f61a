/*
 * Chooses by sign-in between a locked screen and the searchable list of closed work orders. Signed
 * in, the text goes from the search field through `useTypedSearch` into the value that the list is
 * queried with. The id of the selected work order is taken from the path, so that the info bar and
 * the list agree on it.
 */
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

/** Closed work orders, read from the server. */
export const WorkOrderHistoryContainer = () => (
  <View style={styles.fill}>{useAuth().isAuthed ? <SearchableWorkOrders /> : <LockedWorkOrders />}</View>
);

/** A component of its own, so that a sign-out clears the search. */
const SearchableWorkOrders = () => {
  const isOffline = useIsOffline();
  const selectedInstanceId = getWorkOrderInstanceIdFromPath(useLocation().pathname);
  // Two values on purpose: `typed` follows each change, so that the field shows it at once, while
  // `searchValue` changes only when `useTypedSearch` passes the text on. The title and the query
  // use the latter, so they match each other even while somebody is typing.
  const [typed, setTyped] = useState("");
  const [searchValue, setSearchValue] = useState("");
  const search = useTypedSearch(setSearchValue);
  const change = (text: string) => {
    setTyped(text);
    search(text);
  };
  // Names the search in the title: without a connection the field is hidden, but the results stay.
  const title = searchValue
    ? t('Closed work orders: "%{text}"', { text: searchValue })
    : t("Closed work orders");
  // Going offline takes away the handler and closes the field but leaves both values alone, so the
  // same text is there when the search is opened again.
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
