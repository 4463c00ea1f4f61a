/*
 * Opens the dialog box in five sizes through the portal. Each button hands showPortal a component,
 * with a size where the component needs one, and the dialogs use their cancel prop to close.
 * Nothing is deleted or saved here: "Delete" and "Save" call the same cancel as the other ways
 * out.
 */
import { Button, IconButton, type PopupProps, Text, TextInput, usePromisePortal } from "../../../components";
import { DialogBox, type DialogSize } from "../../../components/DialogBox";
import { SamplePage } from "../samples/SamplePage";
import { Section } from "../samples/Section";
import type { SandboxEntry } from "../types";

/**
 * The size comes from the caller of showPortal. The caller passes no cancel, which is part of
 * PopupProps and reaches the component from the portal.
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
 * Passes no title to the box and composes the header itself, with items on the left and right. The
 * items stand in arrays, so each needs a key.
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

const States = () => {
  // Four sizes share one component and differ in a prop; "full" has a layout of its own and
  // therefore a separate button. The sizes are marked as const so that they keep their literal
  // types and fit DialogSize.
  const { showPortal } = usePromisePortal();
  return (
    <SamplePage>
      <Section row title="Sizes">
        {(["xsmall", "small", "medium", "large"] as const).map((size) => (
          <Button key={size} onPress={() => showPortal(SizedDialog, { size })}>
            {size}
          </Button>
        ))}
        <Button onPress={() => showPortal(FullDialog)}>full</Button>
      </Section>
    </SamplePage>
  );
};

const dialogBox: SandboxEntry = { name: "DialogBox", components: { States } };

export default dialogBox;
