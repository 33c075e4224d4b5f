import { AlertmodelComponent } from '../../components/alertmodel/alertmodel.component';
import { CnxComponent } from '../../components/cnx/cnx.component';
import { SwiperComponent } from '../../components/swiper/swiper.component';
import { VantuLoaderComponent } from '../../components/vantu-loader/vantu-loader.component';
import { HighlightDirective } from '../../directives/highlight.directive';

/** The pieces that many screens place: `imports: [ModuleCommunModule]`. A page loads only those that its template uses. */
export const ModuleCommunModule = [
  AlertmodelComponent,
  CnxComponent,
  HighlightDirective,
  SwiperComponent,
  VantuLoaderComponent,
] as const;
