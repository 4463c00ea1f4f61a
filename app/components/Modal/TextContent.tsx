import type { ReactNode } from "react";
import { Content } from "../DialogBox/parts";
import { Text } from "../Text";

export const TextContent = ({ text }: { readonly text: ReactNode }) => (
  <Content>
    <Text>{text}</Text>
  </Content>
);
