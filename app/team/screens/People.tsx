import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { useAuth } from "../../auth/components/AuthProvider";
import { LoginFirst } from "../../auth/components/LoginFirst";
import { Page } from "../../components/Page";
import { t } from "../../core/translator";
import { PersonList } from "./roster/PersonList";

/**
 * The people of the location, for whoever is signed in. Somebody whose time ran out finds what they had begun when they
 * sign in again, and nobody else sees it.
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
