import { AlertmodelComponent } from '../../components/alertmodel/alertmodel.component';
import { AppBarTabComponent } from '../../components/app-bar-tab/app-bar-tab.component';
import { BayFooterComponent } from '../../components/bay-footer/bay-footer.component';
import { CnxComponent } from '../../components/cnx/cnx.component';
import { ExpandableComponent } from '../../components/expandable/expandable.component';
import { FavorisSlideComponent } from '../../components/favoris-slide/favoris-slide.component';
import { LoginRequiredComponent } from '../../components/login-required/login-required.component';
import { RdvNonConfirmComponent } from '../../components/rdv-non-confirm/rdv-non-confirm.component';
import { SwiperComponent } from '../../components/swiper/swiper.component';
import { VantuLoaderComponent } from '../../components/vantu-loader/vantu-loader.component';
import { VantulinkThumbnailComponent } from '../../components/vantulink-thumbnail/vantulink-thumbnail.component';
import { HideHeaderDirective } from '../../directives/hide-header.directive';
import { HighlightDirective } from '../../directives/highlight.directive';
import { ScrollVanishDirective } from '../../directives/scroll-vanish.directive';

/** The pieces that many screens place: `imports: [ModuleCommunModule]`. A page loads only those that its template uses. */
export const ModuleCommunModule = [
  AlertmodelComponent,
  AppBarTabComponent,
  BayFooterComponent,
  CnxComponent,
  ExpandableComponent,
  FavorisSlideComponent,
  HideHeaderDirective,
  HighlightDirective,
  LoginRequiredComponent,
  RdvNonConfirmComponent,
  ScrollVanishDirective,
  SwiperComponent,
  VantuLoaderComponent,
  VantulinkThumbnailComponent,
] as const;
