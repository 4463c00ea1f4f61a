/*
 * Shows the gateway form as a page of its own with a single button at the bottom. Once the gateway
 * is added, its details page replaces this one in the history, so the way back doesn't lead to a
 * form that is already sent.
 */
import { StyleSheet, View } from "react-native";
import { BottomActionButton } from "../../../components/BottomActionButton";
import { Page } from "../../../components/Page";
import { t } from "../../../core/translator";
import { useHistory } from "../../../router";
import { WhileOnline } from "../../components/WhileOnline";
import { getHubDetailsRoute, SENSORS_PATH } from "../../paths";
import { AddLoraGateway } from "./AddLoraGateway";

/** The last step of setting up a LoRaWAN gateway. It leads to the gateway's page, which shows whether it connects. */
export const AddLoraGatewayContainer = () => {
  const history = useHistory();
  return (
    <Page title={t("Gateway Setup")} parent={SENSORS_PATH} scrolls={false}>
      <WhileOnline>
        <AddLoraGateway
          onAdded={({ id, name }) => history.replace(getHubDetailsRoute(id, name, ""))}
          renderButtons={({ onSave, isValid, isSaving }) => (
            <View style={styles.bottom}>
              <BottomActionButton
                buttonText={t("Install Finished")}
                disabled={!isValid}
                loading={isSaving}
                onPress={onSave}
              />
            </View>
          )}
        />
      </WhileOnline>
    </Page>
  );
};

/**
 * The automatic margin takes up the free height above the button and pushes it to the bottom,
 * which works because the form itself doesn't grow.
 */
const styles = StyleSheet.create({ bottom: { marginTop: "auto" } });
