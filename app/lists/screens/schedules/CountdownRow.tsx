import { useState } from "react";
import { StyleSheet, View } from "react-native";
import type { IconName } from "../../../components";
import { RelativeMomentSelector } from "../../../components/time/RelativeMomentSelector";
import type { Interval } from "../../../core/time/intervals";
import { ListConfigurationItem } from "../../../items/components/listPlan/ListConfigurationItem";

interface Props {
  readonly title: string;
  readonly description: string;
  readonly icon: IconName;
  readonly value: Interval | null;
  /** The value with which an empty row opens. */
  readonly suggestion: Interval;
  readonly onChange: (value: Interval) => void;
  /** Given only while there is a change to undo. */
  readonly onRestore?: () => void;
}

/** Sets how long after its display time a list is due or expires. */
export const CountdownRow = ({ title, description, icon, value, suggestion, onChange, onRestore }: Props) => {
  const [isOpen, setIsOpen] = useState(false);
  const toggle = () => {
    if (!isOpen && value === null) onChange(suggestion);
    setIsOpen(!isOpen);
  };
  const restore = () => {
    setIsOpen(false);
    onRestore?.();
  };
  return (
    <ListConfigurationItem
      title={title}
      description={description}
      icon={icon}
      isOpen={isOpen}
      onPress={toggle}
      onClear={onRestore && restore}
    >
      <View style={styles.picker}>
        <RelativeMomentSelector value={value ?? undefined} onChange={onChange} />
      </View>
    </ListConfigurationItem>
  );
};

const styles = StyleSheet.create({ picker: { alignItems: "center", paddingHorizontal: 16 } });
