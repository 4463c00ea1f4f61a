/*
 * Collects a name and an id, typed or scanned, and creates the gateway at the server. The form
 * owns the text and the save, while the caller draws the buttons from what renderButtons gets and
 * decides in onAdded where to go next. useSave ties together the check of the right, the mutation
 * and the message for a failure.
 */
import { type ReactNode, useState } from "react";
import { ScrollView, StyleSheet, View } from "react-native";
import { graphql } from "react-relay";
import { useEnsureRight } from "../../../auth/useEnsureRight";
import { Heading, IconButton, ROWS_COLUMN, Text, TextInput, usePromisePortal } from "../../../components";
import { AlertModal } from "../../../components/AlertModal";
import { useUnsaved } from "../../../components/useUnsaved";
import { logSensors } from "../../../core/logging";
import { t } from "../../../core/translator";
import { useSave } from "../../../graphql/client";
import { isAnswerLost } from "../../../http/isAnswerLost";
import { endWaiting, useHistory, useIsStillHere } from "../../../router";
import { GatewayScanner } from "../../components/scanning/GatewayScanner";
import { isValidName } from "../../devices";
import { selectMayAddDevices } from "../../rights";
import type { AddLoraGateway_online_Mutation } from "./__generated__/AddLoraGateway_online_Mutation.graphql";
import { explainLoraRefusal } from "./loraErrors";

const createLoRaGateway = graphql`
  mutation AddLoraGateway_online_Mutation($input: CreateLoRaGatewayInput!) {
    createLoRaGateway(input: $input) {
      sensorHub {
        id
        name
      }
    }
  }
`;

interface Buttons {
  readonly onSave: () => void;
  /**
   * Also false while a save runs, so a button that looks at nothing else can't send the form
   * twice.
   */
  readonly isValid: boolean;
  readonly isSaving: boolean;
}

interface Props {
  readonly onAdded: (gateway: { readonly id: string; readonly name: string }) => void;
  /** Draws the buttons below the form. */
  readonly renderButtons: (buttons: Buttons) => ReactNode;
}

/** The form for a LoRaWAN gateway, which needs nothing but its name and the id on its label. */
export const AddLoraGateway = ({ onAdded, renderButtons }: Props) => {
  const history = useHistory();
  const { showPortal, showPortalAsync } = usePromisePortal();
  const isStillHere = useIsStillHere();
  const [name, setName] = useState("");
  const [id, setId] = useState("");
  // Only a scan sets this. It tells an id that is empty because the label had none from one that
  // nobody has entered yet.
  const [isLabelWithoutId, setIsLabelWithoutId] = useState(false);
  // Spaces alone don't count as an id: "  " keeps the form invalid, "0080" makes it valid once the
  // name is valid too.
  const isValid = isValidName(name) && id.trim() !== "";
  // Compares the text as typed, so even a single space counts as unsaved.
  useUnsaved(name !== "" || id !== "");

  // Typing withdraws the complaint about the label, which would otherwise stay beside an id
  // entered by hand.
  const changeId = (text: string) => {
    setIsLabelWithoutId(false);
    setId(text);
  };
  const scan = async () => {
    const { cancelled, data } = await showPortalAsync(GatewayScanner);
    // A cancelled scan leaves both the id and the message as they were.
    if (cancelled) return;
    // Set here and not through changeId, since the message depends on the result: "" empties the
    // field and shows the message, "0080" fills the field and removes it.
    setId(data);
    setIsLabelWithoutId(data === "");
  };

  const ensureMayAdd = useEnsureRight(
    selectMayAddDevices,
    t("You do not have permission to add this gateway."),
  );
  const { save, isSaving } = useSave(
    async (commit) => {
      const { payload } = await commit<AddLoraGateway_online_Mutation>({
        mutation: createLoRaGateway,
        variables: { name: name.trim(), loRaNodeId: id.trim() },
      });
      // The person may have left while the server was answering, and then onAdded must not take
      // them elsewhere. If the server returns no name, the typed one is passed on.
      if (payload.sensorHub && isStillHere())
        onAdded({ id: payload.sensorHub.id, name: payload.sensorHub.name ?? name });
      // Runs after onAdded, and also when onAdded was skipped.
      endWaiting(history);
    },
    {
      ensure: ensureMayAdd,
      event: "LORA_GATEWAY_NOT_ADDED",
      // A lost answer gets a text for useSave to show. Any other error opens a dialog with the
      // reason, and null then says that no further text is needed.
      text: (error) => {
        if (isAnswerLost(error)) return t("The gateway could not be added. Everything is still here.");
        showPortal(AlertModal, { title: t("Gateway not added"), text: explainLoraRefusal(error.message) });
        return null;
      },
      log: logSensors,
    },
  );
  return (
    <View style={styles.page}>
      <ScrollView
        keyboardShouldPersistTaps="handled"
        style={styles.scroll}
        contentContainerStyle={styles.form}
      >
        <Heading level={2}>{t("Gateway Settings")}</Heading>
        <Text>
          {t(
            "Plug the gateway in where it is to stay. Then give it a name that says where that is, and scan its label.",
          )}
        </Text>
        <TextInput
          label={t("Name")}
          value={name}
          onChangeText={setName}
          readOnly={isSaving}
          maxLength={100}
        />
        <TextInput
          label={t("ID")}
          value={id}
          onChangeText={changeId}
          readOnly={isSaving}
          error={
            isLabelWithoutId ? t("There is no ID on that label. Scan another one, or type the ID.") : null
          }
          placeholder={t("16 letters and digits")}
          autoCapitalize="none"
          autoCorrect={false}
          right={
            <IconButton
              iconName="barcode-scan"
              accessibilityLabel={t("Scan the label")}
              disabled={isSaving}
              onPress={() => void scan()}
            />
          }
        />
      </ScrollView>
      {renderButtons({ onSave: () => void save(), isValid: isValid && !isSaving, isSaving })}
    </View>
  );
};

/**
 * The form takes no more height than it needs and shrinks when there is too little, so the buttons
 * below it stay on the screen while the fields scroll.
 */
const styles = StyleSheet.create({
  page: { flex: 1 },
  scroll: { flexGrow: 0, flexShrink: 1 },
  form: { ...ROWS_COLUMN, gap: 16, padding: 16 },
});
