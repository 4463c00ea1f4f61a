/*
 * Binds a switch and a row of chips to the state of the print flow. It keeps no state itself:
 * values come from `useAtPrintTime`, and each press goes back there, so the controls show what the
 * flow holds.
 */
import { ScrollView, StyleSheet, View } from "react-native";
import { Chip } from "../../../components/Chip";
import { SplitRow, SwitchRow } from "../../../components/settingsRows";
import { textCanvases } from "../../../platform/textCanvas";
import { SupportedRasterizers } from "../../../rendering/pipeline/LabelImage";
import { useAtPrintTime } from "../AtPrintTimeProvider";

/**
 * Whether Skia is offered is decided once, when the module loads. Without a text canvas there is a
 * single chip.
 */
const RASTERIZERS = [
  { label: "Inkvel", rasterizer: SupportedRasterizers.Inkvel },
  ...(textCanvases.isAvailable ? [{ label: "Skia", rasterizer: SupportedRasterizers.Skia }] : []),
];

/** Changes how labels are drawn, in the preview and in print. */
export const RenderConfig = () => {
  // `rasterizer` is undefined until somebody chooses. The Inkvel chip then shows as selected,
  // while the flow still holds undefined.
  const { hasLayoutLines, toggleLayoutLines, rasterizer, setRasterizer } = useAtPrintTime();
  return (
    <ScrollView>
      <SwitchRow
        name="layoutLines"
        title="Layout lines"
        details="The outlines of the label's parts, also in print. Until this panel is closed."
        value={hasLayoutLines}
        onSwitchChange={toggleLayoutLines}
      />
      <SplitRow title="Renderer" description="Until this panel is closed.">
        <View role="group" aria-label="Renderer" style={styles.chips}>
          {RASTERIZERS.map((option) => (
            <Chip
              key={option.label}
              selected={option.rasterizer === (rasterizer ?? SupportedRasterizers.Inkvel)}
              onPress={() => setRasterizer(option.rasterizer)}
            >
              {option.label}
            </Chip>
          ))}
        </View>
      </SplitRow>
    </ScrollView>
  );
};

const styles = StyleSheet.create({ chips: { flexDirection: "row" } });
