import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useAuth } from "../../auth/components/AuthProvider";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { PersonList } from "./roster/PersonList";

/**
 * Shows the people of the location to whoever is signed in. After a sign-out the list is only hidden, so that the same
 * person finds unsaved text again. For anybody else it starts anew.
 */
const People = () => {
  const { authedPersonId } = useAuth();
  const [ownerId, setOwnerId] = useState(authedPersonId);
  if (authedPersonId !== undefined && authedPersonId !== ownerId) setOwnerId(authedPersonId);
  const isOwnerHere = authedPersonId !== undefined;
  return (
    <>
      {!isOwnerHere && (
        <Page title={t("People")} scrolls={false}>
          <LoginFirst icon="account-group" header={t("Log in to see the people of this location.")} />
        </Page>
      )}
      {ownerId !== undefined && (
        <View key={ownerId} style={isOwnerHere ? styles.fill : styles.hidden}>
          <PersonList />
        </View>
      )}
    </>
  );
};

const styles = StyleSheet.create({ fill: { flex: 1 }, hidden: { display: "none" } });

export default People;
