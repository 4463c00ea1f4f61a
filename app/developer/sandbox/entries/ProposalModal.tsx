/*
 * Shows two modals, each opened by a button. Each component keeps its own isVisible flag and
 * passes it to its modal, and every way of closing ends in the same hide function. The first modal
 * takes texts and a height offset from controls and contains an input; the second is a short
 * notice with fixed texts.
 */
import { useState } from "react";
import { Button, Text, TextInput } from "../../../components";
import { Modal } from "../../../components/Modal";
import { useNumber, useText } from "../declarations";
import { SamplePage } from "../samples/SamplePage";
import type { SandboxEntry } from "../types";

const ProposalModal = () => {
  const title = useText("Title", "Example Proposal");
  const content = useText(
    "Content",
    "This is an example of the Proposal Modal component.  You can customize this content based on your needs.",
  );
  const footerButtonText = useText("Footer Button Text", "Close");
  const inputLabel = useText("Input Label", "Enter your name:");
  const offsetHeight = useNumber("Offset Height", 420);
  const [isVisible, setIsVisible] = useState(false);
  // Held outside the modal, so the typed name is still there when the modal is opened again, and
  // the text above the button follows it as it is typed.
  const [name, setName] = useState("");
  // Used by the header, the footer button and onDismiss alike. Without it on one of them, that way
  // out would leave isVisible true.
  const hide = () => setIsVisible(false);
  return (
    <SamplePage>
      <Text aria-live="polite">{name}</Text>
      <Button onPress={() => setIsVisible(true)}>{title}</Button>
      <Modal visible={isVisible} offsetHeight={offsetHeight} onDismiss={hide}>
        <Modal.Header title="Example Proposal" onClosePress={hide} />
        <Modal.Content>
          <Text>{content}</Text>
          <TextInput label={inputLabel} placeholder="Type here..." value={name} onChangeText={setName} />
        </Modal.Content>
        <Modal.Footer>
          <Button onPress={hide}>{footerButtonText}</Button>
        </Modal.Footer>
      </Modal>
    </SamplePage>
  );
};

/**
 * Sets no offsetHeight and passes its message to TextContent as a prop, where the modal above
 * wraps its own elements in Content.
 */
const Notice = () => {
  const [isVisible, setIsVisible] = useState(false);
  const hide = () => setIsVisible(false);
  return (
    <SamplePage>
      <Button onPress={() => setIsVisible(true)}>Show a notice</Button>
      <Modal visible={isVisible} onDismiss={hide}>
        <Modal.Header icon="printer-outline" title="The printer is out of labels" onClosePress={hide} />
        <Modal.TextContent text="Put in a new roll. Printing goes on by itself." />
        <Modal.Footer>
          <Button onPress={hide}>OK</Button>
        </Modal.Footer>
      </Modal>
    </SamplePage>
  );
};

const proposalModal: SandboxEntry = { name: "ProposalModal", components: { ProposalModal, Notice } };

export default proposalModal;
