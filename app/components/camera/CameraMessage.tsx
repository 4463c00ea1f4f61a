import { StyleSheet, View } from "react-native";
import { EmptyState, ErrorState } from "../EmptyState";
import { ThemeProvider, darkTheme } from "../theme";

interface Props {
  readonly header: string;
  readonly caption?: string;
  readonly onRetry?: () => void;
}

/** Stands where the live picture would be, which is dark in both themes. */
export const CameraMessage = ({ header, caption, onRetry }: Props) => (
  <ThemeProvider value={darkTheme}>
    <View style={styles.place}>
      {onRetry ? (
        <ErrorState header={header} caption={caption} onRetry={onRetry} />
      ) : (
        <EmptyState icon="camera-off-outline" header={header} caption={caption} />
      )}
    </View>
  </ThemeProvider>
);

const styles = StyleSheet.create({
  place: { flex: 1, backgroundColor: darkTheme.colors.background },
});
