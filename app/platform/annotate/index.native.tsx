import { File, Paths } from "expo-file-system";
import { useEffect, useEffectEvent, useImperativeHandle, useRef, useState } from "react";
import { Image, type LayoutRectangle, PixelRatio, Platform, View } from "react-native";
import Svg, { Image as SvgImage, Polyline } from "react-native-svg";
import { takePictures } from "../camera/writePictures";
import { files } from "../files";
import { type Place, usePen } from "../pen";
import { type AnnotateProps, type Line, fit } from "./types";

export type { AnnotateHandle } from "./types";

interface Picture {
  readonly uri: string;
  readonly width: number;
  readonly height: number;
}

/** An iPhone writes a drawing with several pixels for each of its points. */
const DENSITY = Platform.OS === "ios" ? PixelRatio.get() : 1;

/** A photo to draw on. What is saved is drawn anew in the photo's own pixels. */
export const Annotate = ({
  ref,
  photo,
  lineProps,
  outputImages,
  accessibilityLabel,
  onChange,
  onError,
}: AnnotateProps) => {
  const surface = useRef<Svg>(null);
  const [picture, setPicture] = useState<Picture | null>(null);
  const [frame, setFrame] = useState<LayoutRectangle | null>(null);
  const [lines, setLines] = useState<readonly Line[]>([]);

  const tellChange = useEffectEvent(() => onChange?.(lines.length));
  useEffect(() => tellChange(), [lines.length]);

  const fail = useEffectEvent((error: unknown) => onError?.(error));
  useEffect(() => {
    const load = async () => {
      const uri = await files.address(photo);
      setPicture({ uri, ...(await Image.getSize(uri)) });
      setLines([]);
    };
    load().catch(fail);
  }, [photo]);

  useImperativeHandle(ref, () => ({
    undo: () => setLines((current) => current.slice(0, -1)),
    clear: () => setLines([]),
    async save() {
      if (!picture) throw new Error("The photo is not there yet");
      const { width, height } = picture;
      const content = await new Promise<string>((resolve) => {
        surface.current?.toDataURL(resolve, { width: width / DENSITY, height: height / DENSITY });
      });
      const drawn = new File(Paths.cache, `annotated-${outputImages[0]?.filename}.png`);
      await drawn.write(content, { encoding: "base64" });
      return takePictures(drawn.uri, outputImages);
    },
  }));

  const place = picture && frame && fit(picture, frame);
  const toPixels = ({ x, y }: Place) =>
    place ? { x: (x - place.x) / place.scale, y: (y - place.y) / place.scale } : { x: 0, y: 0 };

  const touches = usePen(
    {
      begin(start) {
        const width = lineProps.width / (place?.scale ?? 1);
        const line = { color: lineProps.color, width, points: [toPixels(start)] };
        setLines((current) => [...current, line]);
      },
      goOn: (places) =>
        setLines((current) => {
          const line = current.at(-1);
          if (!line) return current;
          const points = [...line.points, ...places.map(toPixels)];
          return [...current.slice(0, -1), { ...line, points }];
        }),
    },
    place !== null,
  );

  return (
    <View
      accessible
      role="img"
      aria-label={accessibilityLabel}
      onLayout={({ nativeEvent }) => setFrame(nativeEvent.layout)}
      style={{ width: "100%", height: "100%" }}
      {...touches}
    >
      {picture && (
        <Svg
          ref={surface}
          width="100%"
          height="100%"
          viewBox={`0 0 ${picture.width} ${picture.height}`}
          pointerEvents="none"
        >
          <SvgImage href={picture.uri} width={picture.width} height={picture.height} />
          {lines.map(({ color, width, points }, index) => (
            <Polyline
              key={index}
              points={[...points, ...points.slice(-1)].flatMap(({ x, y }) => [x, y])}
              stroke={color}
              strokeWidth={width}
              strokeLinecap="round"
              strokeLinejoin="round"
              fill="none"
            />
          ))}
        </Svg>
      )}
    </View>
  );
};
