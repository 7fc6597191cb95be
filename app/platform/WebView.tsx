import { type Ref, useImperativeHandle, useRef } from 'react';
import { WebView as NativeWebView } from 'react-native-webview';

export type WebPlace = { url: string; canGoBack: boolean };

export type WebViewProps = {
  address: string;
  /** Its name for screen readers. */
  title: string;
  /** The server itself has to answer, not the phone's memory of the page. */
  uncached?: boolean;
  onMove: (place: WebPlace) => void;
  ref?: Ref<{ goBack: () => void }>;
};

const WEB_ONLY = ['http://*', 'https://*'];

/** A web page, whose links are followed in the same place. */
export function WebView({ address, title, uncached, onMove, ref }: WebViewProps) {
  const view = useRef<NativeWebView>(null);
  useImperativeHandle(ref, () => ({ goBack: () => view.current?.goBack() }));
  return (
    <NativeWebView
      ref={view}
      aria-label={title}
      source={{ uri: address, headers: uncached ? { 'Cache-Control': 'no-cache' } : undefined }}
      originWhitelist={WEB_ONLY}
      startInLoadingState
      allowsInlineMediaPlayback
      onNavigationStateChange={({ url, canGoBack }) => onMove({ url, canGoBack })}
    />
  );
}
