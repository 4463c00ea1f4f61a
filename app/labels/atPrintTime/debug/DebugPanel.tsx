/*
 * Shows a row of tabs and below it the content of the selected one. The other tabs aren't mounted,
 * so what a tab keeps in its own state is lost on a change. The layout lines and the rasterizer
 * belong to the flow around the panel and would outlive it, so they are set back when it unmounts.
 */
import { type ComponentType, useEffect, useState } from "react";
import { StyleSheet, View } from "react-native";
import { type AppTheme, useDynamicStyleSheet } from "../../../components";
import { useStable } from "../../../components/useStable";
import { PrinterToolsTab } from "../../../printers/components/tools/PrinterToolsTab";
import { useAtPrintTime } from "../AtPrintTimeProvider";
import { FormulaTool } from "./FormulaTool";
import { PrintLoop } from "./PrintLoop";
import { RenderConfig } from "./RenderConfig";
import { RenderContextViewer } from "./RenderContextViewer";

interface Tab {
  /**
   * Also serves as the key and tells which tab is selected, so it must be unique.
   */
  readonly label: string;
  readonly Content: ComponentType;
}

const FIRST: Tab = { label: "Render Config", Content: RenderConfig };
const TABS: readonly Tab[] = [
  FIRST,
  { label: "Print Loop", Content: PrintLoop },
  { label: "Formula Tool", Content: FormulaTool },
  { label: "Render Context", Content: RenderContextViewer },
];

/** Shows the maker's own people the inside of a label while it is filled in. Its texts stay English. */
const DebugPanel = () => {
  const styles = useDynamicStyleSheet(sheet);
  const { hasLayoutLines, toggleLayoutLines, setRasterizer } = useAtPrintTime();
  const [{ label: selected, Content }, setTab] = useState(FIRST);
  // When the panel closes, labels are drawn as usual again, since whoever prints next knows nothing of it.
  const drawAsUsual = useStable(() => {
    // The toggle only flips, so without this check it would turn the lines on.
    if (hasLayoutLines) toggleLayoutLines();
    setRasterizer(undefined);
  });
  // The effect just returns its cleanup. The function has to stay the same one while the panel is
  // open, or the cleanup would run in between and undo a setting.
  useEffect(() => drawAsUsual, [drawAsUsual]);
  return (
    <View style={styles.panel}>
      <View role="tablist" style={styles.tabs}>
        {TABS.map((tab) => (
          <PrinterToolsTab
            key={tab.label}
            label={tab.label}
            isSelected={tab.label === selected}
            onPress={() => setTab(tab)}
          />
        ))}
      </View>
      <View style={styles.content}>
        <Content />
      </View>
    </View>
  );
};

export default DebugPanel;

const sheet = ({ colors }: AppTheme) =>
  StyleSheet.create({
    panel: { flex: 1, borderTopWidth: 1, borderColor: colors.divider, backgroundColor: colors.surface },
    tabs: { flexDirection: "row", flexWrap: "wrap", borderBottomWidth: 1, borderColor: colors.divider },
    content: { flex: 1, minHeight: 0 },
  });
