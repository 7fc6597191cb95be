import { createContext, type ReactNode, useContext, useId, useLayoutEffect, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { Coverable } from '../page/Coverable';

type Place = (id: string, dialog: ReactNode) => void;

const Layer = createContext<Place | undefined>(undefined);

const TopLayer = createContext<Place | undefined>(undefined);

type Props = {
  /** The one that lies above the whole stack. */
  isTop?: boolean;
  children: ReactNode;
};

/** Gives a screen the layer on which its dialogs stand, above all that it shows. */
export function DialogLayer({ isTop, children }: Props) {
  const outer = useContext(Layer);
  const Provided = isTop ? TopLayer : Layer;
  const [dialogs, setDialogs] = useState<ReadonlyMap<string, ReactNode>>(new Map());
  const [place] = useState(() => (id: string, dialog: ReactNode) => {
    setDialogs(before => {
      const after = new Map(before);
      if (dialog) after.set(id, dialog);
      else after.delete(id);
      return after;
    });
  });
  if (outer) return children;

  return (
    <View style={styles.screen}>
      <Provided value={place}>
        <Coverable isCovered={dialogs.size > 0}>{children}</Coverable>
        {[...dialogs].map(([id, dialog], at) => (
          <View key={id} style={StyleSheet.absoluteFill}>
            <Coverable isCovered={at < dialogs.size - 1}>{dialog}</Coverable>
          </View>
        ))}
      </Provided>
    </View>
  );
}

/** The dialogs in it concern the whole app: they show whichever screen is on top. */
export function AboveStack({ children }: { children: ReactNode }) {
  const own = useContext(Layer);
  return <Layer value={useContext(TopLayer) ?? own}>{children}</Layer>;
}

/** Puts its children on the dialog layer of the screen. */
export function OnLayer({ children }: { children: ReactNode }) {
  const id = useId();
  const place = useContext(Layer);
  useLayoutEffect(() => place?.(id, children), [children, id, place]);
  useLayoutEffect(() => () => place?.(id, undefined), [id, place]);
  return place ? null : children;
}

const styles = StyleSheet.create({ screen: { flex: 1 } });
