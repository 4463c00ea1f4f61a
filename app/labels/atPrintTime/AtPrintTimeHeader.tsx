import type { ComponentProps } from "react";
import { StyleSheet } from "react-native";
import { useSelector } from "react-redux";
import { DrawerHeader } from "../../components/Drawer/DrawerHeader";
import { typography } from "../../components/theme/typography";
import { selectActiveNames, selectLabels } from "./state/atPrintTime";

type Props = Pick<ComponentProps<typeof DrawerHeader>, "onClose" | "closeIcon" | "rightItem">;

/** Names the labels that get what is entered now. It is as high for many as for one, so that no row moves away. */
export const AtPrintTimeHeader = (props: Props) => {
  const names = useSelector(selectActiveNames);
  const isBatch = useSelector(selectLabels).length > 1;
  return (
    <DrawerHeader
      {...props}
      title={names}
      titleLines={isBatch ? 3 : undefined}
      titleStyle={isBatch && styles.names}
    />
  );
};

const styles = StyleSheet.create({ names: typography.subtitle2 });
