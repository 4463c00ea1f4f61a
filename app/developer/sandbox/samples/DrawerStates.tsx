/*
 * Opens sample drawers from a page of buttons. Most go through `showPortal`, which gives them
 * `open`, `requestClose` and `cancel`; the last one is rendered by the page and follows its state.
 * In the portal drawers, `open` drives `visible`, the buttons inside ask with `requestClose`, and
 * the drawer's `onClose` calls `cancel`.
 */
import { useState } from "react";
import {
  Button,
  ListItem,
  type PopupProps,
  Text,
  TextInput,
  useAppTheme,
  usePromisePortal,
} from "../../../components";
import { Drawer, DrawerPosition } from "../../../components/Drawer";
import { SamplePage } from "./SamplePage";
import { Section } from "./Section";

/**
 * The number makes each row's text unique, which matters because the text is also its key.
 */
const ROWS = Array.from({ length: 60 }, (_, index) => `Walk-in cooler ${index + 1}`);

const SensorDrawer = ({
  position,
  open,
  requestClose,
  cancel,
}: PopupProps & { readonly position: DrawerPosition }) => {
  // The filter ignores case. An empty search matches all 60 rows, and "cooler 6" leaves two of
  // them, 6 and 60.
  const [search, setSearch] = useState("");
  return (
    <Drawer visible={open} onClose={cancel} position={position}>
      <Drawer.Header
        title="Sensors"
        onClose={requestClose}
        searchable
        searchValue={search}
        onSearchChange={setSearch}
      />
      <Drawer.SubHeader text="In this location" />
      <Drawer.Content style={{ padding: 0, gap: 0 }}>
        {ROWS.filter((row) => row.toLowerCase().includes(search.toLowerCase())).map((row) => (
          <ListItem key={row} title={row} description="2 °C, a minute ago" onPress={() => {}} />
        ))}
      </Drawer.Content>
    </Drawer>
  );
};

/**
 * Gives no position, so the drawer's default applies. The fields have no value or handler from
 * here, and "Save" merely closes the drawer.
 */
const FormDrawer = ({ open, requestClose, cancel }: PopupProps) => {
  const { colors } = useAppTheme();
  return (
    <Drawer visible={open} onClose={cancel}>
      <Drawer.Header
        title="New recipient"
        closeIcon="arrow-left"
        headerColor={colors.blue500}
        onClose={requestClose}
      />
      <Drawer.Content>
        <TextInput label="Name" />
        <TextInput label="Email" error="This is no email address." />
        <Text>It can be dragged away to the right, by its background and by its text.</Text>
      </Drawer.Content>
      <Drawer.FooterButton text="Save" onPress={requestClose} />
    </Drawer>
  );
};

/**
 * Retrying loads nothing here: it asks for closing, just as the back button does.
 */
const FailedDrawer = ({ open, requestClose, cancel }: PopupProps) => (
  <Drawer visible={open} onClose={cancel}>
    <Drawer.BackButton title="History" onClose={requestClose} />
    <Drawer.ErrorState onRetry={requestClose} caption="The history could not be read." />
  </Drawer>
);

export const DrawerStates = () => {
  const { showPortal } = usePromisePortal();
  // Belongs to the drawer that works without a portal. Its `onClose` and its own button both have
  // to set this to false, as nobody else hides it.
  const [isOpen, setIsOpen] = useState(false);
  return (
    <SamplePage>
      <Section row title="Drawers">
        <Button onPress={() => showPortal(SensorDrawer, { position: DrawerPosition.Right })}>
          From the right
        </Button>
        <Button onPress={() => showPortal(SensorDrawer, { position: DrawerPosition.Left })}>
          From the left
        </Button>
        <Button onPress={() => showPortal(FormDrawer)}>With a form</Button>
        <Button onPress={() => showPortal(FailedDrawer)}>Failed</Button>
        <Button onPress={() => setIsOpen(true)}>Held by its screen</Button>
        <Drawer visible={isOpen} onClose={() => setIsOpen(false)}>
          <Drawer.Header title="Held by its screen" />
          <Drawer.Footer>
            <Button onPress={() => setIsOpen(false)}>Close</Button>
          </Drawer.Footer>
        </Drawer>
      </Section>
    </SamplePage>
  );
};
