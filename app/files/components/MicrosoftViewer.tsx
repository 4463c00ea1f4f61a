/*
 * Turns the file path into an address and hands it to OfficeView, leaving the frame blank until
 * there is an address or where the platform has no OfficeView.
 */
import { StyleSheet, View } from "react-native";
import { useFileAddress } from "../../components/useFileAddress";
import { OfficeView } from "../../platform/officeView";

interface Props {
  readonly filePath: string | null | undefined;
}

/** Shows an office document, on systems that can. */
export const MicrosoftViewer = ({ filePath }: Props) => {
  const address = useFileAddress(filePath, () => {});
  return <View style={styles.viewer}>{OfficeView && address && <OfficeView address={address} />}</View>;
};

const styles = StyleSheet.create({ viewer: { flex: 1, minHeight: 300 } });
