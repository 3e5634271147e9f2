import { GalleryPage, GallerySection } from '../GalleryPage'

export default function FieldsGallery() {
  return (
    <GalleryPage>
      <GallerySection title="Раздел">{null}</GallerySection>
    </GalleryPage>
  )
}
