/*
 * Opens sample bottom sheets from a page of buttons. Each button hands a sheet component to
 * `showPortal`, with the sheet's own props as second argument where it has some. The portal
 * supplies the popup props, of which these sheets use `cancel`, `open` and `requestClose`. The
 * sheets defined here pass `cancel` to `onClose`, so closing the sheet also ends the popup.
 */
import { useState } from "react";
import { Button, IconButton, type PopupProps, Text, usePromisePortal } from "../../../components";
import { AppPermissionBottomSheet } from "../../../components/AppPermissionBottomSheet";
import { BottomSheet } from "../../../components/BottomSheet";
import { SamplePage } from "./SamplePage";
import { Section } from "./Section";

/**
 * Shows rows in their plain, described, busy and disabled states, followed by `rows` numbered
 * steps. With 0 the list ends after "Remove", and with 30 it goes on to "Step 30", which makes the
 * content long. The close icon uses the sheet's own `closeSheet`, while the rows call `cancel`
 * directly.
 */
const ActionsSheet = ({ cancel, rows }: PopupProps & { readonly rows: number }) => (
  <BottomSheet
    onClose={cancel}
    renderHeader={({ closeSheet }) => (
      <BottomSheet.Header
        title="Morning opening"
        right={<IconButton iconName="close" accessibilityLabel="Close" onPress={closeSheet} />}
      />
    )}
    renderContent={() => (
      <>
        <BottomSheet.RowItem iconName="account-plus-outline" text="Assign" onPress={cancel} />
        <BottomSheet.RowItem
          iconName="calendar-clock"
          text="Change the deadline"
          description="Today, 11:00 AM"
          onPress={cancel}
        />
        <BottomSheet.RowItem busy iconName="printer-outline" text="Print" />
        <BottomSheet.RowItem disabled iconName="trash-can-outline" text="Remove" onPress={cancel} />
        {Array.from({ length: rows }, (_, index) => (
          <BottomSheet.RowItem
            key={index}
            iconName="play-outline"
            text={`Step ${index + 1}`}
            onPress={cancel}
          />
        ))}
      </>
    )}
  />
);

/**
 * Here visibility follows the popup's `open`. Both dialog buttons call `requestClose` rather than
 * `cancel`, so either one only asks for closing, and `cancel` is left to the sheet's `onClose`.
 * Nothing is really removed.
 */
const ConfirmationSheet = ({ open, requestClose, cancel }: PopupProps) => (
  <BottomSheet
    visible={open}
    onClose={cancel}
    renderHeader={() => <BottomSheet.Header borderless centerTitle title="Start over" />}
    renderContent={() => (
      <>
        <BottomSheet.Action icon="history" title="Morning opening" subtitle="12 of 14 answered" />
        <BottomSheet.ConfirmationDialog
          message="All answers of this list are removed."
          buttonDefs={[
            { children: "Cancel", outlined: true, onPress: requestClose },
            { children: "Start over", type: "red", onPress: requestClose },
          ]}
        />
      </>
    )}
  />
);

/**
 * Content that changes its height while the sheet is open. It has no header, so the sheet gets its
 * name from `accessibilityLabel`.
 */
const GrowingSheet = ({ cancel }: PopupProps) => {
  // Each press on "More" adds three lines: 1, 4, 7 and so on.
  const [lines, setLines] = useState(1);
  return (
    <BottomSheet
      accessibilityLabel="Growing"
      onClose={cancel}
      renderContent={() => (
        <>
          {Array.from({ length: lines }, (_, index) => (
            <Text key={index}>Line {index + 1}</Text>
          ))}
          <Button onPress={() => setLines(lines + 3)}>More</Button>
        </>
      )}
    />
  );
};

export const BottomSheetStates = () => {
  // The hook needs to run in the page itself, as the press handlers below can't call it.
  const { showPortal } = usePromisePortal();
  return (
    <SamplePage>
      <Section row title="Bottom sheets">
        <Button onPress={() => showPortal(ActionsSheet, { rows: 0 })}>Actions</Button>
        <Button onPress={() => showPortal(ActionsSheet, { rows: 30 })}>Many actions</Button>
        <Button onPress={() => showPortal(ConfirmationSheet)}>Confirmation</Button>
        <Button onPress={() => showPortal(GrowingSheet)}>Growing</Button>
        <Button
          onPress={() =>
            showPortal(AppPermissionBottomSheet, {
              headerText: "Turn on Camera",
              message: 'Tap "Go to Settings" below and allow the camera',
            })
          }
        >
          Permission
        </Button>
      </Section>
    </SamplePage>
  );
};
