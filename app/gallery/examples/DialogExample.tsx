/*
 * Shows dialogs with two kinds of ownership. Dialog boxes are handed to the portal, which gives
 * them the `cancel` they close with; the modal is part of this component's own tree and follows
 * `isOpen`. An overlay nested in a text comes last and needs no state.
 */
import { useState } from "react";
import { Button, IconButton, type PopupProps, Text, TextInput, usePromisePortal } from "../../components";
import { DialogBox, type DialogSize } from "../../components/DialogBox";
import { Modal } from "../../components/Modal";
import { Overlay } from "../../components/Overlay";
import { Section } from "../Section";

/**
 * `size` comes from the caller through `showPortal`, while `cancel` comes from the portal. Both
 * footer buttons and the box's own close call `cancel`, so Delete merely closes the dialog and
 * removes nothing.
 */
const SizedDialog = ({ size, cancel }: PopupProps & { readonly size: DialogSize }) => (
  <DialogBox title="Delete availability?" size={size} close={cancel}>
    <DialogBox.Content>
      <Text>Your manager sees the change at once.</Text>
    </DialogBox.Content>
    <DialogBox.Footer>
      <Button asLink onPress={cancel}>
        Cancel
      </Button>
      <Button type="red" onPress={cancel}>
        Delete
      </Button>
    </DialogBox.Footer>
  </DialogBox>
);

/**
 * Passes no `title` to the box and supplies a header as a child instead, which leaves room for
 * buttons on both sides. Those buttons are given as arrays, so each element needs its own key. The
 * comment typed here is not kept, and Save closes just as the close button does.
 */
const FullDialog = ({ cancel }: PopupProps) => (
  <DialogBox size="full" close={cancel}>
    <DialogBox.Header
      title="Add comment"
      leftButtonItems={[<DialogBox.CloseButton key="close" close={cancel} />]}
      rightButtonItems={[
        <IconButton key="photo" iconName="camera-outline" accessibilityLabel="Photo" />,
        <Button key="save" asLink onPress={cancel}>
          Save
        </Button>,
      ]}
    />
    <DialogBox.Content>
      <TextInput label="Comment" />
    </DialogBox.Content>
  </DialogBox>
);

export const DialogExample = () => {
  const { showPortal } = usePromisePortal();
  // The modal stays mounted and is toggled by `visible`. Its dismissal, the header's close button
  // and OK all go through `close`; a way out that skipped it would leave `isOpen` true and the
  // modal showing.
  const [isOpen, setIsOpen] = useState(false);
  const close = () => setIsOpen(false);
  return (
    <>
      <Section row title="Dialog boxes">
        {(["xsmall", "small", "medium", "large"] as const).map((size) => (
          <Button key={size} onPress={() => showPortal(SizedDialog, { size })}>
            {size}
          </Button>
        ))}
        <Button onPress={() => showPortal(FullDialog)}>full</Button>
      </Section>
      <Section row title="Modal">
        <Button onPress={() => setIsOpen(true)}>Held by its screen</Button>
        <Modal visible={isOpen} onDismiss={close}>
          <Modal.Header icon="printer-outline" title="The printer is out of labels" onClosePress={close} />
          <Modal.TextContent text="Put in a new roll. Printing goes on by itself." />
          <Modal.Footer>
            <Button onPress={close}>OK</Button>
          </Modal.Footer>
        </Modal>
      </Section>
      <Section title="Overlay">
        <Text>
          What is below a muted overlay cannot be reached. What is below a muted overlay cannot be reached.
          <Overlay muted centerContent>
            <Text variant="subtitle1">Uploading</Text>
          </Overlay>
        </Text>
      </Section>
    </>
  );
};
