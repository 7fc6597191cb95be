import { useImperativeHandle, useState } from 'react';
import { ActivityIndicator, StyleSheet, View } from 'react-native';
import type { WebViewProps } from './WebView';

/** A frame tells neither its address nor its history, only that it has loaded: the way back leads to the first page. */
export function WebView({ address, title, onMove, ref }: WebViewProps) {
  const [{ visit, loads }, setFrame] = useState({ visit: 0, loads: 0 });
  useImperativeHandle(ref, () => ({ goBack: () => setFrame({ visit: visit + 1, loads: 0 }) }));

  function loaded() {
    setFrame({ visit, loads: loads + 1 });
    onMove(loads === 0 ? { url: address, canGoBack: false } : { url: '', canGoBack: true });
  }

  return (
    <View style={styles.frame}>
      <iframe
        key={visit}
        title={title}
        src={address}
        sandbox="allow-scripts allow-same-origin allow-forms allow-popups"
        onLoad={loaded}
        style={{ flex: 1, border: 0 }}
      />
      {loads === 0 && <ActivityIndicator aria-label={title} size="large" style={StyleSheet.absoluteFill} />}
    </View>
  );
}

// Pages count on a white ground.
const styles = StyleSheet.create({ frame: { flex: 1, backgroundColor: '#ffffff' } });
