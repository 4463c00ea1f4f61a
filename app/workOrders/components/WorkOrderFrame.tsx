import type { ComponentProps, ReactNode } from "react";
import { ScrollView, StyleSheet } from "react-native";
import { Header } from "./Header";
import { WorkOrderMetadata } from "./WorkOrderMetadata";

interface Props {
  readonly instance: ComponentProps<typeof Header>["instance"] &
    ComponentProps<typeof WorkOrderMetadata>["instance"];
  readonly onPressBackButton: () => void;
  readonly children: ReactNode;
}

/**
 * A work order below its header. All of it scrolls, since a phone with its keyboard up has no room for more than the
 * field in which somebody types.
 */
export const WorkOrderFrame = ({ instance, onPressBackButton, children }: Props) => (
  <ScrollView
    contentContainerStyle={styles.content}
    keyboardShouldPersistTaps="handled"
    automaticallyAdjustKeyboardInsets
  >
    <Header instance={instance} onPressBackButton={onPressBackButton} />
    <WorkOrderMetadata instance={instance} />
    {children}
  </ScrollView>
);

const styles = StyleSheet.create({ content: { flexGrow: 1 } });
