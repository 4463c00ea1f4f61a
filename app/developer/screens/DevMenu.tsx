import { useState } from "react";
import { StyleSheet, View } from "react-native";
import { IconButton, useDimensions } from "../../components";
import { AppBar } from "../../components/AppBar";
import { useLocation } from "../../router";
import { menuItems } from "../menu";
import { DevMenuContent } from "./DevMenuContent";
import { DevMenuNav } from "./DevMenuNav";

/** The tools beside what is chosen of them. A phone has room for one of both. */
export const DevMenu = () => {
  const { pathname } = useLocation();
  const { isMobile } = useDimensions();
  const [isChoosing, setIsChoosing] = useState(false);
  return (
    <>
      <AppBar title="Developer Tools">
        {isMobile && (
          <IconButton
            iconName={isChoosing ? "close" : "view-list-outline"}
            accessibilityLabel={isChoosing ? "Back to the tool" : "All tools"}
            onPress={() => setIsChoosing(!isChoosing)}
          />
        )}
      </AppBar>
      <View style={styles.row}>
        {(!isMobile || isChoosing) && (
          <DevMenuNav items={menuItems} currentPath={pathname} onChosen={() => setIsChoosing(false)} />
        )}
        {/* What is at work in a tool goes on while somebody looks at the list. */}
        <View style={[styles.content, isMobile && isChoosing && styles.hidden]}>
          <DevMenuContent items={menuItems} />
        </View>
      </View>
    </>
  );
};

const styles = StyleSheet.create({
  row: { flex: 1, flexDirection: "row", minHeight: 0 },
  content: { flex: 1, minWidth: 0 },
  hidden: { display: "none" },
});
