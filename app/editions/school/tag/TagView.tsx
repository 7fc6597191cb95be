import { Button } from '../../../components/controls/Button';
import { Card } from '../../../components/lists/Card';
import { Row } from '../../../components/lists/Row';
import { Tick } from '../../../components/lists/Tick';
import { NoData } from '../../../components/page/Empty';
import { Page } from '../../../components/page/Page';
import type { ViewOf } from '../../../components/page/ScreenHost';
import { constant } from '../../../core/constant';
import { I18n } from '../../../core/I18n';
import type { Tag } from './Tag';

export function TagView({ screen, state: { areas, found } }: ViewOf<Tag>) {
  const canStart = areas.length > 0 && !constant.IS_THEME_IMAGE_LOCAL;
  return (
    <Page title="Tag" footer={canStart && <Button label={I18n.t('start')} onPress={screen.start} />}>
      {areas.length === 0 ? (
        <NoData />
      ) : (
        <Card>
          {areas.map(area => (
            <Row
              key={area.roomId}
              label={area.name}
              value={area === found ? 'Tag' : undefined}
              right={<Tick single checked={area === found} />}
            />
          ))}
        </Card>
      )}
    </Page>
  );
}
