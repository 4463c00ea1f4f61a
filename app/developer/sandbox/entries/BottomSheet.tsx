/*
 * Opens a bottom sheet through the promise portal. The sheet's header has a button that switches
 * between many rows and few while the sheet is open, to show how it takes a change of content.
 */
import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { Button, type PopupProps, usePromisePortal } from "../../../components";
import { BottomSheet } from "../../../components/BottomSheet";
import { BottomSheetStates } from "../samples/BottomSheetStates";
import type { SandboxEntry } from "../types";

const MANY = 50;
const FEW = 2;

/**
 * Closing goes two ways: the Close button calls the sheet's own closeSheet, and the sheet reports
 * through onClose, which cancels the portal. The browser test finds the buttons and rows by their
 * words and counts, so both have to change together.
 */
const BottomSheetExample = ({ cancel }: PopupProps) => {
  const [count, setCount] = useState(MANY);
  // The button offers the count that is not shown: at 50 it says 2, and after the press it says
  // 50.
  const otherCount = count === MANY ? FEW : MANY;
  return (
    <BottomSheet
      onClose={cancel}
      renderHeader={({ closeSheet }) => (
        <BottomSheet.Header
          centerTitle
          title="Title"
          left={<Button asLink>Left</Button>}
          right={<Button asLink>Right</Button>}
        >
          <BottomSheet.ButtonRow
            buttonDefs={[
              { children: "Close", outlined: true, onPress: closeSheet },
              { children: `Set to ${otherCount} items`, onPress: () => setCount(otherCount) },
            ]}
          />
        </BottomSheet.Header>
      )}
      renderContent={() =>
        Array.from({ length: count }, (_, index) => (
          <BottomSheet.RowItem key={index} iconName="store" text="Daytona Beach" />
        ))
      }
    />
  );
};

/**
 * Needs a PromisePortal.Provider above it, as the browser test draws one.
 */
const BottomSheetSandbox = () => {
  const { showPortal } = usePromisePortal();
  return (
    <View style={styles.page}>
      <Button onPress={() => showPortal(BottomSheetExample)}>Show BottomSheet</Button>
    </View>
  );
};

const styles = StyleSheet.create({ page: { margin: 16 } });

const bottomSheet: SandboxEntry = {
  name: "BottomSheet",
  components: { "BottomSheet Sandbox": BottomSheetSandbox, States: BottomSheetStates },
};

export default bottomSheet;
