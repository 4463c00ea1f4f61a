import { StyleSheet, View } from "react-native";
import Svg, { Path } from "react-native-svg";
import { useAppTheme } from "../../components";

/** The slanted lower edge of a band, in the colour of the page. */
export const Slope = () => {
  const { colors } = useAppTheme();
  return (
    <View aria-hidden style={styles.slope}>
      <Svg width="100%" height="100%" viewBox="0 0 100 10" preserveAspectRatio="none">
        <Path d="M0 10L100 0V10Z" fill={colors.background} />
      </Svg>
    </View>
  );
};

const styles = StyleSheet.create({
  // One point lower, or a line of the band shines through.
  slope: { position: "absolute", bottom: -1, width: "100%", height: 24 },
});
